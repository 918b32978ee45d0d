// For what may be ended by its own code: its memory stays until the frame has passed.

#pragma once

#include <memory>

#include "engine/loop/frame_loop.h"

namespace scene {

inline void KeepThisFrame(std::shared_ptr<const void> something) {
  engine::FrameLoop::Current().Once(engine::Phase::EndOfFrame, [something] {}).Forget();
}

}  // namespace scene
