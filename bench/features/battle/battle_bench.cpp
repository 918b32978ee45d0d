#include <benchmark/benchmark.h>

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

// "speed" is game time over real time; "objects" is what fifty battles leave behind in the home scene.
void WholeBattles(benchmark::State& state) {
  support::Journey journey;
  game::StartAt(journey.loop, "field_normal");
  journey.player.Settle();
  const auto roots = [] { return static_cast<double>(engine::SceneWorld::Current().roots.size()); };
  const double rootsBefore = roots();
  const double start = journey.loop.Time().game;
  for (auto _ : state) {
    journey.world.Battles().ForceWin();
    support::OpenBattle(journey);
    journey.player.WaitUntil([] { return engine::Scenes::Active() == "battle_result"; });
    journey.player.Settle();
    scene::Transition::Next("homebranch");
    journey.player.Settle();
  }
  state.counters["speed"] = {journey.loop.Time().game - start, benchmark::Counter::kIsRate};
  state.counters["objects"] = roots() - rootsBefore;
}
BENCHMARK(WholeBattles)->Iterations(50)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace battle
