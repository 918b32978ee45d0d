// The client's one input lock. A sequence that taps mustn't interrupt holds a guard with a reason; each button defines
// how strong a reason must be to disable it.

#pragma once

#include <cstdint>
#include <map>

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace app {

// Reasons for a lock, one bit each, from weak to strong.
enum class InteractableMask : int32_t {
  None = 0,
  Default = 1,        // a screen's own sequence
  Connecting = 4,     // a request to the chat relay
  Dialog = 32,        // a dialog is opening or closing
  Transition = 1024,  // a scene is changing
  Network = 1 << 20,  // a request to the server
  Root = 1 << 30,     // for elements that no lock disables
};

class SharedInteractableMask : public Singleton<SharedInteractableMask> {
 public:
  // Adds a reason. It stays until every guard with it is released.
  rx::Guard On(InteractableMask reason);
  void Clear() { handles.Clear(); }

  // All current reasons.
  InteractableMask Mask() const { return state->mask.Value(); }
  rx::Observable<InteractableMask> ObserveMask() const { return state->mask; }

 private:
  struct State {
    std::map<InteractableMask, int> counts;
    rx::ReactiveProperty<InteractableMask> mask;
    void Add(InteractableMask reason, int count);
  };
  std::shared_ptr<State> state = std::make_shared<State>();  // guards may outlive the lock
  rx::CompositeDisposable handles;
};

// Locks input until the guard is released.
inline rx::Guard LockInput(InteractableMask reason = InteractableMask::Default) {
  return SharedInteractableMask::Instance().On(reason);
}

}  // namespace app
