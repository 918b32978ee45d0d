// The way of a new player to the home field and a day of the sample player, frame by frame: what the client's own work
// takes on the main thread. Screens that the player sees must leave time to draw; those that load may take longer.

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <string>
#include <vector>

#include "engine/scene/scenes.h"
#include "journey/day.h"
#include "journey/walker.h"
#include "scene/navigation/transition.h"
#include "scene/window/window.h"
#include "support/journey.h"

namespace {

double CpuMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

struct Frame {
  double milliseconds;
  bool isLoading;
};

// The player sees the mask between two screens or the loading screen, not a screen that has stopped.
bool IsLoading() {
  return engine::Scenes::Active() == "loading" || (scene::Window::Exists() && scene::Window::Instance().IsMasked());
}

// The world's share of a frame isn't the client's.
void MeasureFrames(support::Journey& journey, std::vector<Frame>& frames) {
  journey.others.Clear();
  journey.player.step = [&](double seconds) {
    const bool isLoading = IsLoading();
    const double start = CpuMilliseconds();
    journey.loop.Step(seconds);
    frames.push_back({CpuMilliseconds() - start, isLoading});
    journey.MoveOthers();
  };
}

void Report(benchmark::State& state, const std::vector<Frame>& frames) {
  for (const bool isLoading : {false, true}) {
    const std::string kind = isLoading ? "loading_" : "open_";
    double& longest = state.counters[kind + "longest_ms"].value;
    double& over = state.counters[kind + "over_8_ms"].value;
    for (const Frame& frame : frames) {
      if (frame.isLoading != isLoading) continue;
      longest = std::max(longest, frame.milliseconds);
      if (frame.milliseconds > 8) ++over;
    }
  }
  state.counters["frames"] = static_cast<double>(frames.size());
}

void FramesToTheHomeField(benchmark::State& state) {
  for (auto _ : state) {
    support::Journey journey;
    std::vector<Frame> frames;
    MeasureFrames(journey, frames);
    journey.player.WalkHome();
    Report(state, frames);
  }
}
BENCHMARK(FramesToTheHomeField)->Iterations(3)->Unit(benchmark::kMillisecond);

// The same once everything is downloaded: from the title to a hub that takes touches.
void SecondStart(benchmark::State& state) {
  support::Journey journey;
  journey.player.WalkHome();
  for (auto _ : state) {
    scene::SoftReset::Exec();
    journey.player.GoOn();
  }
}
BENCHMARK(SecondStart)->Iterations(5)->UseRealTime()->Unit(benchmark::kMillisecond);

// What a day's screens and battles cost, frame by frame.
void FramesOfADay(benchmark::State& state) {
  for (auto _ : state) {
    support::Journey journey;
    journey.player.WalkHome();
    std::vector<Frame> frames;
    MeasureFrames(journey, frames);
    journey::PlayDay(journey.player);
    Report(state, frames);
  }
}
BENCHMARK(FramesOfADay)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
