// Singletons that live as long as the frame loop, such as those that run tweens, timelines and sounds.

#pragma once

#include "engine/loop/frame_loop.h"

namespace engine {

// Returns the loop's T, created at the first call.
template <class T>
T& PerLoop() {
  static std::weak_ptr<T> kept;
  if (const auto found = kept.lock()) return *found;
  const auto made = std::make_shared<T>();
  kept = made;
  FrameLoop::Current().Keep(made);
  return *made;
}

}  // namespace engine
