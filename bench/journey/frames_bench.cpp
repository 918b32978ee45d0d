// Measures the client's own work on the main thread in each frame, on a new player's way to the home field and during a
// day of the sample player. Frames of visible screens must leave time to draw; loading frames may take longer.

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

// Returns whether a mask or the loading screen is shown, so that a long frame isn't noticed.
bool IsLoading() {
  return engine::Scenes::Active() == "loading" || (scene::Window::Exists() && scene::Window::Instance().IsMasked());
}

struct Frame {
  bool isLoading = false;
  std::string scene = "";
  double start = 0, milliseconds = 0;
};

// Measures all frames, without the time of the player, who searches the screen between them, and that of the world,
// which runs in the same process.
void MeasureFrames(support::Journey& journey, std::vector<Frame>& frames) {
  const auto begin = [&] { frames.push_back({IsLoading(), engine::Scenes::Active(), CpuMilliseconds()}); };
  begin();
  journey.others.Clear();
  journey.others << journey.loop.Every(engine::Phase::EndOfFrame, [&journey, &frames, begin] {
    frames.back().milliseconds = CpuMilliseconds() - frames.back().start;
    journey.MoveOthers();
    journey.loop.Post(begin);  // runs first in the next frame
  });
}

// The label names the scenes in which the longest frames began.
void Report(benchmark::State& state, const std::vector<Frame>& frames) {
  std::string label;
  for (const bool isLoading : {false, true}) {
    const std::string kind = isLoading ? "loading" : "open";
    double& over = state.counters[kind + "_over_8_ms"].value;
    Frame longest;
    for (const Frame& frame : frames) {
      if (frame.isLoading != isLoading) continue;
      if (frame.milliseconds > longest.milliseconds) longest = frame;
      if (frame.milliseconds > 8) ++over;
    }
    state.counters[kind + "_longest_ms"] = longest.milliseconds;
    label += kind + ": " + longest.scene + ' ';
  }
  state.counters["frames"] = static_cast<double>(frames.size());
  state.SetLabel(label);
}

void FramesToTheHomeField(benchmark::State& state) {
  std::vector<Frame> frames;
  for (auto _ : state) {
    support::Journey journey;
    MeasureFrames(journey, frames);
    journey.player.WalkHome();
  }
  Report(state, frames);
}
BENCHMARK(FramesToTheHomeField)->Iterations(3)->Unit(benchmark::kMillisecond);

// Measures a later start, without downloads: from the title to a usable hub.
void SecondStart(benchmark::State& state) {
  support::Journey journey;
  journey.player.WalkHome();
  for (auto _ : state) {
    scene::SoftReset::Exec();
    journey.player.GoOn();
  }
}
BENCHMARK(SecondStart)->Iterations(5)->UseRealTime()->Unit(benchmark::kMillisecond);

// Measures the screens and battles of a day.
void FramesOfADay(benchmark::State& state) {
  std::vector<Frame> frames;
  for (auto _ : state) {
    support::Journey journey;
    journey.player.WalkHome();
    MeasureFrames(journey, frames);
    journey::PlayDay(journey.player);
  }
  Report(state, frames);
}
BENCHMARK(FramesOfADay)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
