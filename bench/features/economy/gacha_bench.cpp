// The emission rates of one step over a pool of 2,000 entries.

#include <benchmark/benchmark.h>

#include "features/economy/gacha/rules/gacha_emission_rates.h"
#include "support/player_data.h"

namespace economy {
namespace {

void EmissionRatesOfALargePool(benchmark::State& state) {
  std::string rows = "text_lang { id: 0 }";
  for (uint32_t id = 1; id <= 2000; ++id) {
    rows += engine::Format("equipment {{ id: {0} equipment_category: {1} job_id: {2} }}", id, 1 + id % 2, id % 7);
    rows +=
        engine::Format("gacha_pool {{ id: 1 group_id: {1} rarity: {1} equipment_id: {0} weight: 1 }}", id, 1 + id % 4);
  }
  const support::MasterInTest tables(rows);
  const auto step = Record<pmaster::GachaOption>(
      "gacha_pool_id: 1 group1_weight: 70 group2_weight: 20 group3_weight: 8 group4_weight: 2");
  for (auto _ : state) benchmark::DoNotOptimize(GachaStepEmissionRate(step).Normal());
}
BENCHMARK(EmissionRatesOfALargePool)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace economy
