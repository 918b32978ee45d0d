// Tells the battle sequence when the battle server has reported an error and the client has dealt with it.

#pragma once

#include "engine/rx/observable.h"
#include "realtime/service/disconnect_cause.h"

namespace battle {

class IBattleRepository;

class ErrorInteractor {
 public:
  explicit ErrorInteractor(IBattleRepository& repository) : repository(repository) {}

  // Disposes `stopAtOnce` at the first error. Emits once, when the player has seen it, the room is left and, for a
  // notify-only error, the battle is quit.
  rx::Observable<rx::Unit> ObserveApplicationError(rx::Disposable stopAtOnce) const;
  rx::Observable<realtime::DisconnectCause> ObserveDisconnected() const;

 private:
  IBattleRepository& repository;
};

}  // namespace battle
