// Waiting for what takes real time: servers, workers, sockets.

#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "engine/loop/frame_loop.h"

namespace support {

// Steps the frames at the pace of the clock, so that no time-out fires early. False if it took too long.
inline bool StepInRealTime(engine::FrameLoop& loop, const std::function<bool()>& done,
                           std::chrono::seconds limit = std::chrono::seconds(20)) {
  using Clock = std::chrono::steady_clock;
  const auto start = Clock::now();
  for (auto last = start; !done() && last - start < limit;) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const auto now = Clock::now();
    loop.Step(std::chrono::duration<double>(now - last).count());
    last = now;
  }
  return done();
}

}  // namespace support
