/*
 * Records the time, frames and heap growth of labelled steps and condenses them into averages. A
 * Measuring object takes the initial values when it is constructed and adds a record to the
 * benchmark's list when it is destroyed, so a step that throws is recorded too. The benchmark must
 * outlive its running steps.
 */
#include "figures/avatars/benchmark.h"

#include <malloc.h>

#include <algorithm>
#include <cmath>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"

namespace figures {
namespace {

int64_t HeapInUse() { return static_cast<int64_t>(mallinfo2().uordblks); }

}  // namespace

Benchmark::Measuring::Measuring(Benchmark& benchmark, std::string label)
    : benchmark(benchmark),
      label(std::move(label)),
      memory(HeapInUse()),
      frame(engine::FrameLoop::Current().Time().frame),
      start(benchmark.clock()) {}

Benchmark::Measuring::~Measuring() {
  const std::chrono::duration<double, std::milli> elapsed = benchmark.clock() - start;
  // Counts both ends: a step that starts in frame 10 and ends in frame 12 has 3 frames, one within
  // a single frame has 1.
  const auto frames = static_cast<int64_t>(engine::FrameLoop::Current().Time().frame - frame) + 1;
  benchmark.list.push_back({std::move(label), elapsed.count(), frames, HeapInUse() - memory});
}

Benchmark::Benchmark(app::TimeLogger::Clock clock) : clock(std::move(clock)) {}

engine::Task<> Benchmark::RunTask(std::function<engine::Task<>()> step, std::string label) {
  // This object lives in the coroutine, so the measurement spans the whole wait, not just the call
  // that starts the step.
  const Measuring measuring(*this, std::move(label));
  co_await step();
}

std::string Benchmark::Dump(const std::string& label, double expectedMilliseconds, bool clears) {
  double count = 0, time = 0, squares = 0, frames = 0, memory = 0;
  for (const auto& run : list) {
    if (run.key != label) continue;
    ++count;
    time += run.milliseconds;
    squares += run.milliseconds * run.milliseconds;
    frames += static_cast<double>(run.frameCount);
    memory += static_cast<double>(run.memory);
  }
  if (count == 0) {
    engine::LogWarning(engine::Format("Key not found {0}", label));
    return {};
  }
  const double average = time / count;
  // Times of 10 and 20 ms give 250 - 225 = 25, so a deviation of 5 ms. Rounding can push the
  // difference just below 0, which would make the root NaN.
  const double deviation = std::sqrt(std::max(squares / count - average * average, 0.0));
  const double rate = time > 0 ? frames / time * 1000 : 0;
  // Removes the records of all labels, not only of this one.
  if (clears) Clear();
  return engine::Format("{0} {1}: {2:F1} ms / {3:F1} ms , Count: {4:F1}, Std: {5:F1} ms, FPS: {6:F1}, mem: {7:F1} kb",
                        average < expectedMilliseconds ? "o" : "x", label, average, expectedMilliseconds, count,
                        deviation, rate, memory / count / 1024);
}

std::string Benchmark::Dump(bool clears) {
  std::vector<std::string> labels;
  for (const auto& run : list)
    if (std::ranges::count(labels, run.key) == 0) labels.push_back(run.key);
  std::string text;
  for (const auto& label : labels) text += Dump(label, 0) + '\n';
  if (clears) Clear();
  return text;
}

}  // namespace figures
