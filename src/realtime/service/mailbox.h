// A queue of messages from a network thread to the main thread.

#pragma once

#include <deque>
#include <mutex>
#include <optional>
#include <string>

#include "realtime/service/link.h"

namespace realtime {

// Passes frames between threads in the order of their arrival, together with the link's state. One
// mutex guards both. Take() doesn't wait for a frame: it returns nothing if the queue is empty.
// Closing leaves the queue alone, so frames that arrived earlier can still be taken.
class Mailbox {
 public:
  void Put(std::string frame) {
    const std::lock_guard lock(guard);
    frames.push_back(std::move(frame));
  }
  std::optional<std::string> Take() {
    const std::lock_guard lock(guard);
    if (frames.empty()) return {};
    auto frame = std::move(frames.front());
    frames.pop_front();
    return frame;
  }

  LinkState State() const {
    const std::lock_guard lock(guard);
    return state;
  }
  void SetState(LinkState now) {
    const std::lock_guard lock(guard);
    state = now;
  }

 private:
  mutable std::mutex guard;
  std::deque<std::string> frames;
  LinkState state = LinkState::Opening;
};

}  // namespace realtime
