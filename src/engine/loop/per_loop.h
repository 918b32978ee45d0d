// What exists once and lives as long as the frame loop: whoever moves tweens, timelines, sounds.

#pragma once

#include "engine/loop/frame_loop.h"

namespace engine {

// Made when it is first asked for.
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
