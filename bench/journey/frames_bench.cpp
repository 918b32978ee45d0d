// The way of a new player to the home field, frame by frame: what the client's own work takes on the main thread. The
// master data is unpacked in one long frame; the others must leave time to draw.

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <vector>

#include "journey/day.h"
#include "journey/walker.h"
#include "scene/navigation/transition.h"
#include "support/journey.h"

namespace {

double CpuMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void MeasureFrames(support::Journey& road, std::vector<double>& frames) {
  road.player.step = [&](double seconds) {
    const double start = CpuMilliseconds();
    road.loop.Step(seconds);
    frames.push_back(CpuMilliseconds() - start);
  };
}

void Report(benchmark::State& state, std::vector<double> frames) {
  std::ranges::sort(frames, std::greater());
  state.counters["longest_ms"] = frames[0];
  state.counters["second_ms"] = frames[1];
  state.counters["third_ms"] = frames[2];
  state.counters["over_8_ms"] = static_cast<double>(std::ranges::count_if(frames, [](double ms) { return ms > 8; }));
  state.counters["frames"] = static_cast<double>(frames.size());
}

void FramesOfTheRoad(benchmark::State& state) {
  for (auto _ : state) {
    support::Journey road;
    std::vector<double> frames;
    MeasureFrames(road, frames);
    road.player.WalkHome();
    Report(state, frames);
  }
}
BENCHMARK(FramesOfTheRoad)->Iterations(3)->Unit(benchmark::kMillisecond);

// The same once everything is downloaded: from the title to a hub that takes touches.
void SecondStart(benchmark::State& state) {
  support::Journey road;
  road.player.WalkHome();
  for (auto _ : state) {
    scene::SoftReset::Exec();
    road.player.GoOn();
  }
}
BENCHMARK(SecondStart)->Iterations(5)->UseRealTime()->Unit(benchmark::kMillisecond);

// What a day's screens and battles cost, frame by frame.
void FramesOfADay(benchmark::State& state) {
  for (auto _ : state) {
    support::Journey road;
    road.player.WalkHome();
    std::vector<double> frames;
    MeasureFrames(road, frames);
    journey::PlayDay(road.player);
    Report(state, frames);
  }
}
BENCHMARK(FramesOfADay)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
