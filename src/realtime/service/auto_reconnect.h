// Reconnects after a lost connection during a battle, and reports the room to rejoin.

#pragma once

#include <memory>
#include <string>

#include "engine/rx/disposable.h"
#include "engine/rx/subject.h"
#include "engine/task/task.h"
#include "realtime/service/disconnect_cause.h"

namespace realtime {

struct DisconnectState {
  DisconnectCause cause{};
  std::string roomName;  // empty if the client was in no room
  bool rejoinDisabled = false;

  bool IsTimeout() const { return cause == DisconnectCause::ServerTimeout || cause == DisconnectCause::ClientTimeout; }
  std::string ToString() const;
};

// An interface, since the tutorial battle replaces it.
class IAutoReconnect {
 public:
  virtual ~IAutoReconnect() = default;
  // Emits the last reconnection first, if there was one.
  virtual rx::Observable<DisconnectState> ObserveReconnected() const = 0;
};

class AutoReconnect : public IAutoReconnect {
 public:
  AutoReconnect();

  rx::Observable<DisconnectState> ObserveReconnected() const override { return state->reconnected; }

 private:
  // Shared with a running repair, which outlives this object.
  struct State {
    engine::rx::ReplaySubject<DisconnectState> reconnected{1};
    bool isRepairing = false;
  };
  static engine::Task<> Repair(std::shared_ptr<State> state, DisconnectState lost);

  std::shared_ptr<State> state = std::make_shared<State>();
  rx::CompositeDisposable subscriptions;
};

}  // namespace realtime
