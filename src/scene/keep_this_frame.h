// Keeps an object until the end of the frame, if its own code may release it.

#pragma once

#include <memory>

#include "engine/loop/frame_loop.h"

namespace scene {

inline void KeepThisFrame(std::shared_ptr<const void> something) {
  engine::FrameLoop::Current().Once(engine::Phase::EndOfFrame, [something] {}).Forget();
}

}  // namespace scene
