// The player's total on an account with 5,000 pieces. The target is 50 µs.

#include <benchmark/benchmark.h>

#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "proto/stored_data.pb.h"
#include "support/master.h"

namespace character {
namespace {

constexpr uint32_t kOwnedPieces = 5000, kKinds = 300, kSkills = 60;

std::string StatTables() {
  std::string text = R"(
    constant { key: 'sub_equipment_effect_rate' value: '0.1' open_date: '1' close_date: 'F0000000' }
    constant { key: 'equipment_enhancement_bonus_m' value: '5' open_date: '1' close_date: 'F0000000' }
    constant { key: 'equipment_enhancement_bonus_n' value: '4' open_date: '1' close_date: 'F0000000' }
    job_parameter { job_id: 1 min_lv: 1 max_lv: 99 hp_min: 100 hp_max: 9000 }
    enhancement_rank { equipment_category: 1 rank: 5 growth_rate: 0.2 } enhancement_bonus { enhancement_value: 5 bonus_value: 0.1 }
    special_effect_race_bonus {} achievement_rank {} equipment_special_effect_enhance_group {})";
  for (uint32_t id = 1; id <= kKinds; ++id) {
    text += engine::Format(
        "equipment {{ id: {0} equipment_category: 1 }} equipment_rarity {{ equipment_id: {0} hp_min: 9 hp_max: {0} }}"
        "equipment_passive_skill {{ equipment_id: {0} passive_skill_id_1: {1} }}",
        id, id % kSkills + 1);
  }
  for (uint32_t id = 1; id <= kSkills; ++id) {
    text += engine::Format(
        "passive_skill {{ id: {0} type: 1 target_param: {1} op_type: 1 op_value: 5 }}"
        "target_param_option {{ id: {0} passive_skill_id: {0} }} rune_passive_skill {{ rune_id: {0} "
        "passive_skill_id_1: {0} }}",
        id, id % 20 + 2);
  }
  return text;
}

// Each line has its main set and `subSets` sub sets; every fourth piece carries a rune.
std::shared_ptr<const proto::StoredData> Account(int64_t subSets) {
  std::string slots;
  uint64_t worn = 0;
  for (int line = 1; line <= 3; ++line)
    for (int64_t set = 0; set <= subSets; ++set)
      for (const char* position : {"front", "rear", "accessory1", "accessory2"})
        slots += engine::Format(" line{0}_{1}_{2}: {3}", line, set == 0 ? "main" : engine::Format("sub{0}", set),
                                position, ++worn * 17);
  auto data = Record<proto::StoredData>(
      "player { id: 7 job_id: 1 } job { list { key: 1 value { job_id: 1 level: 60 job_deck_idx: 1 } } }"
      "job_deck { list { key: 1 value { job_id: 1 idx: 1" +
      slots + " } } }");
  for (uint32_t id = 1; id <= kOwnedPieces; ++id) {
    auto& piece = (*data.mutable_equipment()->mutable_list())[id];
    piece.set_id(id);
    piece.set_equipment_id(id % kKinds + 1);
    piece.set_level(id % 40);
    piece.set_enhancement(5);
    piece.set_param_option1(id % kSkills + 1);
    if (id % 4 == 0) piece.set_rune1(id % kSkills + 1);
  }
  for (uint32_t id = 1; id <= kSkills; ++id) (*data.mutable_rune()->mutable_list())[id].set_rune_id(id);
  return std::make_shared<const proto::StoredData>(std::move(data));
}

void DeckTotal(benchmark::State& state) {
  const engine::FrameLoop loop;
  const support::MasterInTest tables(StatTables());
  app::StoredContext::Instance().Merge(Account(state.range(0)));
  for (auto _ : state) benchmark::DoNotOptimize(ParameterFactory::CreateByTotal()->Power());
  app::Hanger::ResetProcessState();
}
BENCHMARK(DeckTotal)->ArgName("subSets")->Arg(5)->Arg(21)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace character
