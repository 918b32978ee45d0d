// Tells the battle sequence that the battle server has reported an error and the player has seen it.

#pragma once

#include "engine/rx/observable.h"
#include "realtime/service/disconnect_cause.h"

namespace battle {

class IBattleRepository;

class ErrorInteractor {
 public:
  explicit ErrorInteractor(IBattleRepository& repository) : repository(repository) {}

  // Disposes `stopAtOnce` at the first error. Emits once, when the player has closed the error and the client has left
  // the room. After a notify-only error it also quits the battle.
  rx::Observable<rx::Unit> ObserveApplicationError(rx::Disposable stopAtOnce) const;
  rx::Observable<realtime::DisconnectCause> ObserveDisconnected() const;

 private:
  IBattleRepository& repository;
};

}  // namespace battle
