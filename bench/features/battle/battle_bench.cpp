#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/picture.h"
#include "engine/scene/scenes.h"
#include "support/battle_entry.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

// A full party fights eight enemies; the referee's share is included.
void FrameOfTheLargestBattle(benchmark::State& state, bool draws) {
  constexpr int32_t kLargestStage = 2900002;
  support::Journey journey;
  engine::AppServices().screen.SetDisplay({1280, 720});
  game::StartAt(journey.loop, "field_normal");
  journey.world.Battles().isFrozen = true;
  support::OpenBattle(journey, kLargestStage);
  support::WaitForWave(journey, 1);
  for (size_t party = 2; party <= 4; ++party) {
    journey.world.Battles().AddGuest();
    journey.player.WaitUntil([party] { return support::RunningBattle()->Parts().Allies().size() == party; });
  }
  journey.world.Battles().isFrozen = false;
  if (draws) engine::CaptureScreen();  // uploads, and compiles shaders
  for (auto _ : state) {
    journey.loop.Step();
    if (!draws) continue;
    engine::Painter& painter = engine::Painter::Current();
    painter.Submit(painter.BuildScreen(1280, 720));
    painter.Finish();
  }
  state.counters["enemies left"] = static_cast<double>(support::RunningBattle()->Parts().Enemies().size());
}
BENCHMARK_CAPTURE(FrameOfTheLargestBattle, Logic, false)->Iterations(400)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameOfTheLargestBattle, Drawn, true)->Iterations(400)->Unit(benchmark::kMillisecond)->UseRealTime();

// Three waves, from the first one's start to the result. "speed" is game time over the time that the client needs for
// it; "objects" and "bytes" are what a battle with its entry and its result leaves behind.
void WholeBattles(benchmark::State& state) {
  support::Journey journey;
  game::StartAt(journey.loop, "field_normal");
  const auto enter = [&journey] {
    journey.world.Battles().ForceWin();
    support::OpenBattle(journey);
    support::WaitForWave(journey, 1);
  };
  const auto fight = [&journey] {
    journey.player.WaitUntil([] { return engine::Scenes::Active() == "battle_result"; }, "the result");
  };
  const auto leave = [&journey] {
    journey.player.WaitUntil([] { return engine::Scenes::Active() == "field_normal"; }, "the way back");
    journey.player.Settle();
    journey.world.Server().ForgetCalls();
  };
  const auto objects = [] { return static_cast<double>(engine::SceneWorld::Current().roots.size()); };
  const auto bytes = [] { return static_cast<double>(mallinfo2().uordblks); };
  for (int warmUp = 0; warmUp < 5; ++warmUp) enter(), fight(), leave();

  const double objectsBefore = objects(), bytesBefore = bytes();
  double fought = 0;
  for (auto _ : state) {
    state.PauseTiming();
    enter();
    const double start = journey.loop.Time().game;
    state.ResumeTiming();
    fight();
    state.PauseTiming();
    fought += journey.loop.Time().game - start;
    leave();
    state.ResumeTiming();
  }
  state.counters["speed"] = {fought, benchmark::Counter::kIsRate};
  state.counters["objects"] = {objects() - objectsBefore, benchmark::Counter::kAvgIterations};
  state.counters["bytes"] = {bytes() - bytesBefore, benchmark::Counter::kAvgIterations};
}
BENCHMARK(WholeBattles)->Iterations(50)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace battle
