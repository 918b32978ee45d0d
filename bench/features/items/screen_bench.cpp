// Measures building the objects of a whole screen from its layouts, which happens in one frame.

#include <benchmark/benchmark.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "features/items/inventory/screen/character_top_root_behaviour.h"
#include "game/wiring.h"
#include "ui/layout_components.h"

namespace {

void BuildInventory(benchmark::State& state) {
  const engine::FrameLoop loop;
  ui::RegisterLayoutComponents();
  game::RegisterAreas();
  const auto hidden = engine::Layout::Parse(R"({ "@active": false })");  // no hook runs
  for (auto _ : state) {
    auto& screen = engine::Build<items::CharacterTopRootBehaviour>({.layout = hidden});
    state.PauseTiming();
    screen.Object().DestroyNow();
    state.ResumeTiming();
  }
}
BENCHMARK(BuildInventory)->Unit(benchmark::kMillisecond);

}  // namespace
