// Measures the time between frames with the server's clock, so that cool times and time limits are correct even after
// the client has stalled.

#pragma once

#include <cstdint>
#include <utility>

#include "engine/loop/frame_loop.h"

namespace battle {

class BattleClock {
 public:
  explicit BattleClock(int32_t serverTimestamp) : last(serverTimestamp) {}

  // Returns the seconds since the last call. Outside the room it uses the frame's own time. Timestamps may wrap around.
  float Tick(int32_t serverTimestamp, bool isInRoom, const engine::FrameTime& frame) {
    const auto before = static_cast<uint32_t>(std::exchange(last, serverTimestamp));
    const auto milliseconds = static_cast<int32_t>(static_cast<uint32_t>(serverTimestamp) - before);
    return static_cast<float>(isInRoom ? frame.scale * milliseconds / 1000 : frame.delta);
  }

 private:
  int32_t last;
};

}  // namespace battle
