// The one input lock of the client. Whoever must not be interrupted by taps turns it on with a reason and keeps the
// handle; each screen element tells how strong a reason must be to lock it.

#pragma once

#include <cstdint>
#include <map>

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace app {

// From weak to strong, one bit each.
enum class InteractableMask : int32_t {
  None = 0,
  Default = 1,        // a screen's own sequence
  Connecting = 4,     // the chat relay
  Dialog = 32,        // a dialog that opens or closes
  Transition = 1024,  // the way from one scene to the next
  Network = 1 << 20,  // a request to the server
  Root = 1 << 30,     // no reason: elements that nothing locks
};

class SharedInteractableMask : public Singleton<SharedInteractableMask> {
 public:
  // The reason holds until everybody who gave it has released their guard.
  rx::Guard On(InteractableMask reason);
  void Clear() { handles.Clear(); }

  // All reasons that hold.
  InteractableMask Mask() const { return state->mask.Value(); }
  rx::Observable<InteractableMask> ObserveMask() const { return state->mask; }

 private:
  struct State {
    std::map<InteractableMask, int> counts;
    rx::ReactiveProperty<InteractableMask> mask;
    void Add(InteractableMask reason, int count);
  };
  std::shared_ptr<State> state = std::make_shared<State>();  // handles may outlive the lock
  rx::CompositeDisposable handles;
};

// Locks input while the guard lives.
inline rx::Guard LockInput(InteractableMask reason = InteractableMask::Default) {
  return SharedInteractableMask::Instance().On(reason);
}

}  // namespace app
