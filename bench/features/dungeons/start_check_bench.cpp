// The start check of a weekday stage with seven windows, which every visible start button runs each second.

#include <benchmark/benchmark.h>

#include <cstdlib>

#include "app/clock/app_date_time.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "support/player_data.h"

namespace {

thread_local size_t allocations = 0;

}  // namespace

void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(std::max<size_t>(size, 1))) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace dungeons {

namespace {

std::string WeekTables() {
  const std::string always = " open_date: '1' close_date: '7fffffff' ";
  std::string rows =
      support::Constant("daily_reset_time", "04:00:00") + "contents { id: 1 type: 1" + always +
      "} contents { id: 3 type: 3 challenge_unit: 2 free_count: 3 special_challenge_max_num: 2" + always +
      "} playable_time { group_id: 1 start_time: '10:00:00' end_time: '14:00:00' } stage_skip { } text_lang { id: 0 }";
  for (int day = 1; day <= 7; ++day) {
    rows += engine::Format(
        "area {{ id: {0} contents_id: 3 playable_time_group_id: 1 weekday: {1} {2} }}"
        "stage {{ id: {0}1 area_id: {0} {2} }}",
        day, 127 - (128 >> day), always);
  }
  return rows;
}

// The argument is the area: 1 is today's, any other has special tries.
void StartCheck(benchmark::State& state) {
  engine::FrameLoop loop;
  const support::TemporaryFolder folder;
  const support::MasterInTest tables(WeekTables());
  auto& saved = app::SaveData::Instance();
  const auto booting = saved.LoadAsync();
  support::StepInRealTime(loop, [&] { return booting.IsDone(); });
  saved.SetPlayerId(1);
  const auto loading = saved.LoadAsyncPlayer();
  support::StepInRealTime(loop, [&] { return loading.IsDone(); });
  app::AppDateTime::SyncServerTime({2024, 1, 1, 12});
  for (uint32_t area = 1; area <= 7; ++area) {
    support::Merge(support::Add("contents_condition", area,
                                engine::Format("contents_id: 3 target_type: 2 target_id: {0} last_update_at: '{1}'",
                                               area, app::AppDateTime::GetUtcHexTextByBackSeconds(60))));
  }
  const auto check =
      FindDungeon(DungeonType::WeekMonster).areas[size_t(state.range(0))]->Stages()[0]->BattleStartCheck();
  if (IsImpossible(check->GetStartCheckResult())) state.SkipWithError("the check ends early");

  size_t allocated = 0;
  for (auto _ : state) {
    const size_t before = allocations;
    benchmark::DoNotOptimize(check->GetStartCheckResult());
    allocated += allocations - before;
  }
  state.counters["allocations"] = static_cast<double>(allocated);
  app::Hanger::ResetProcessState();
}
BENCHMARK(StartCheck)->Arg(1)->Arg(2);

}  // namespace

}  // namespace dungeons
