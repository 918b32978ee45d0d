#include <benchmark/benchmark.h>

#include "support/journey.h"

namespace home {
namespace {

// The sample player's room with its visitors and the hub's menus, without drawing.
void FrameOfTheHub(benchmark::State& state) {
  support::Journey journey;
  game::StartAt(journey.loop, "field_normal");
  journey.player.CloseArrivalDialogs();
  for (auto _ : state) journey.loop.Step();
}
BENCHMARK(FrameOfTheHub)->Iterations(2000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace home
