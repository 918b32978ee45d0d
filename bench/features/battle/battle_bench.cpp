#include <benchmark/benchmark.h>

#include "engine/scene/scenes.h"
#include "support/battle_entry.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

// A full party against the sample stage's first wave, with the referee's share and without drawing.
void FrameOfABattle(benchmark::State& state) {
  support::Journey journey;
  game::StartAt(journey.loop, "field_normal");
  journey.world.Battles().isFrozen = true;
  support::OpenBattle(journey);
  support::WaitForWave(journey, 1);
  for (size_t party = 2; party <= 4; ++party) {
    journey.world.Battles().AddGuest();
    journey.player.WaitUntil([party] { return support::RunningBattle()->Parts().Allies().size() == party; });
  }
  for (auto _ : state) journey.loop.Step();
}
BENCHMARK(FrameOfABattle)->Iterations(3000)->Unit(benchmark::kMillisecond);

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
