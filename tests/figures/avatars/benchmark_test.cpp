/*
 * Checks the averages a benchmark reports for plain functions and for tasks. The clock is a
 * variable moved by hand, so the figures are exact.
 */
#include "figures/avatars/benchmark.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"

namespace figures {
namespace {

using testing::StartsWith;
using namespace std::chrono_literals;

engine::Task<> Load(app::TimeLogger::Duration* now) {
  *now += 40ms;  // before it first waits
  for (int frame = 0; frame < 3; ++frame) co_await engine::NextFrame();
}

TEST(Benchmark, AveragesTheRunsOfEachLabel) {
  engine::FrameLoop loop;
  app::TimeLogger::Duration now{};
  Benchmark benchmark([&now] { return now; });
  // Runs of 10 and 30 ms average 20 ms with a deviation of 10, and 1000 / 20 = 50 FPS.
  for (const auto time : {10ms, 30ms}) EXPECT_EQ(benchmark.Run([&] { return now += time, 7; }, "Build"), 7);
  const auto task = benchmark.Run([&now] { return Load(&now); }, "Load");
  // Load has already added 40 ms before its first wait, so the run totals 100 ms. That exceeds the
  // limit of 50, hence the x.
  now += 60ms;
  loop.StepUntil([&] { return task.IsDone(); });

  EXPECT_THAT(benchmark.Dump("Build", 21),
              StartsWith("o Build: 20.0 ms / 21.0 ms , Count: 2.0, Std: 10.0 ms, FPS: 50.0,"));
  EXPECT_THAT(benchmark.Dump("Load", 50),
              StartsWith("x Load: 100.0 ms / 50.0 ms , Count: 1.0, Std: 0.0 ms, FPS: 40.0,"));
  EXPECT_EQ(benchmark.Dump("Unload", 1), "");
  const auto all = benchmark.Dump(/*clears=*/true);
  EXPECT_LT(all.find("Build"), all.find("Load"));
  EXPECT_EQ(benchmark.Dump(), "");
}

}  // namespace
}  // namespace figures
