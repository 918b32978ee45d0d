// The road of a new player, frame by frame: what the client's own work takes on the main thread. The tables of game
// design are unpacked in one long frame; the others must leave time to draw.

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <vector>

#include "journey/walker.h"
#include "support/journey.h"

namespace {

double CpuMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void FramesOfTheRoad(benchmark::State& state) {
  for (auto _ : state) {
    support::Journey road;
    std::vector<double> frames;
    road.player.step = [&](double seconds) {
      const double start = CpuMilliseconds();
      road.loop.Step(seconds);
      frames.push_back(CpuMilliseconds() - start);
    };
    road.player.WalkHome();
    std::ranges::sort(frames, std::greater());
    state.counters["longest_ms"] = frames[0];
    state.counters["second_ms"] = frames[1];
    state.counters["third_ms"] = frames[2];
    state.counters["frames"] = static_cast<double>(frames.size());
  }
}
BENCHMARK(FramesOfTheRoad)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
