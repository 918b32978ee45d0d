// Repairs lost connections while a battle is shown, and tells the battle which room to come back to.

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
  std::string roomName;  // empty: the client was in no room
  bool rejoinDisabled = false;

  bool IsTimeout() const { return cause == DisconnectCause::ServerTimeout || cause == DisconnectCause::ClientTimeout; }
  std::string ToString() const;
};

// Tutorials have a stand-in for it.
class IAutoReconnect {
 public:
  virtual ~IAutoReconnect() = default;
  // The latest one first, if there was any.
  virtual rx::Observable<DisconnectState> ObserveReconnected() const = 0;
};

class AutoReconnect : public IAutoReconnect {
 public:
  AutoReconnect();

  rx::Observable<DisconnectState> ObserveReconnected() const override { return state->reconnected; }

 private:
  // A repair that has begun goes on without the watcher.
  struct State {
    engine::rx::ReplaySubject<DisconnectState> reconnected{1};
    bool isRepairing = false;
  };
  static engine::Task<> Repair(std::shared_ptr<State> state, DisconnectState lost);

  std::shared_ptr<State> state = std::make_shared<State>();
  rx::CompositeDisposable subscriptions;
};

}  // namespace realtime
