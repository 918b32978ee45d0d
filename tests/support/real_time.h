// Waits for servers, workers and sockets, which take real time.

#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "engine/loop/frame_loop.h"

namespace support {

// Steps the frames in real time until `done` returns true, so that no time-out is too early. Returns false after a long
// wait.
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
