// The inventory screen of a player with 5,000 pieces of equipment and as many runes. Each counter is the longest frame
// of one step, which should stay below 8 ms.

#include <benchmark/benchmark.h>

#include <ctime>

#include "features/items/inventory/inventory_taps.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"

namespace {

double ThreadMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void FillStorages(proto::StoredData& player) {
  for (uint64_t id = 10'001; id <= 15'000; ++id) {
    auto& piece = (*player.mutable_equipment()->mutable_list())[id];
    piece = player.equipment().list().at(524);
    piece.set_id(id);
    auto& rune = (*player.mutable_rune()->mutable_list())[id];
    rune = player.rune().list().at(705);
    rune.set_id(id);
    rune.set_rune_id(100 * (1 + id % 4) + 1 + id % 5);
  }
}

void LargeInventory(benchmark::State& state) {
  for (auto _ : state) {
    support::Journey journey;
    auto& player = journey.player;
    FillStorages(journey.world.Player().Get<proto::StoredData>());
    game::StartAt(journey.loop, "character_portal");
    player.Settle();

    // A frame counts from its posted work to its layout. The local world, which runs at its end, is left out.
    auto& loop = journey.loop;
    double start = ThreadMilliseconds(), longest = 0;
    rx::CompositeDisposable clocks;
    clocks << loop.Every(engine::Phase::EndOfFrame, [&] { loop.Post([&start] { start = ThreadMilliseconds(); }); });
    clocks << loop.Every(engine::Phase::Layout, [&] { longest = std::max(longest, ThreadMilliseconds() - start); });
    const auto measure = [&](const char* counter, std::initializer_list<const char*> touches) {
      for (const char* name : touches) player.Touch(name);
      player.Settle();
      state.counters[counter] = std::exchange(longest, 0);
    };

    scene::Transition::Jump("character_top");
    measure("open_ms", {"negativeButton"});  // declines the warning of loose runes
    items::TapNth(player, "tabGroup", 4);
    measure("sort_ms", {"sortDialogButton", "Rank/button", "positiveButton"});
    measure("pick_ms", {"collectiveSaleButton", "settingButton", "StackedRunes/toggle", "positiveButton"});
    measure("sale_ms", {"sellButton", "positiveButton"});
  }
}
BENCHMARK(LargeInventory)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
