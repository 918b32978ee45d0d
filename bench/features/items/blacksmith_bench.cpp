// Measures the blacksmith with 5,000 pieces: the automatic choices of materials, and rebuilding its list.

#include <benchmark/benchmark.h>

#include "features/items/blacksmith/rules/possession_model.h"
#include "features/items/enhancement/rules/level_up.h"
#include "features/items/synthesis/rules/rank_up.h"
#include "features/items/synthesis/rules/synthesis.h"
#include "support/player_data.h"

namespace items {
namespace {

class Smithy {
 public:
  static constexpr uint64_t kPieces = 5000;
  static constexpr uint32_t kKinds = 300, kItems = 40;

  Smithy() : tables(Tables()) {
    support::Delta owned = support::Set("player", "job_id: 1");
    for (uint64_t id = 1; id <= kPieces; ++id) {
      const auto piece =
          engine::Format("equipment_id: {0} rarity: {1} level: {2}", 1 + id % kKinds, 1 + id % 5, 1 + id % 7);
      owned.tables["equipment"] += support::AddOwned("equipment", id, piece).tables["equipment"];
    }
    for (uint32_t id = 1; id <= kItems; ++id)
      owned = owned + support::Add("item", id, engine::Format("item_id: {0} quantity: 3 acquired_at: '1'", id));
    support::Merge(owned);

    model.emplace(app::StoredContext::Instance());
    model->SetOffer({.tabs = {InventoryCategory::ReinforcedMaterial},
                     .baseId = 1,
                     .selectable = [this](const LightweightEquipment& piece) { return model->CanConsumable(piece); },
                     .items = {},
                     .selectMax = 50});
  }
  ~Smithy() {
    model.reset();
    app::Hanger::ResetProcessState();
  }

  engine::FrameLoop loop;
  const support::MasterInTest tables;
  std::optional<PossessionModel> model;

 private:
  static std::string Tables() {
    std::string text =
        "text_lang { id: 0 } equipment_passive_skill {} enhancement_rank {} equipment_liberation {} equipment_lv_group "
        "{}";
    text += " constant { key: 'weapon_level_up_cost_multiple' value: '2' }";
    for (int rarity = 1; rarity <= 5; ++rarity) {
      text += engine::Format(" evolution {{ equipment_category: 1 rarity: {0} material_quantity: 2 }}", rarity + 1);
      for (int level = 1; level <= 3; ++level)
        text += engine::Format(" equipment_lv_group {{ equipment_category: 1 rarity: {0} lv: {1} required_exp: 2000 }}",
                               rarity, level);
    }
    for (uint32_t id = 1; id <= kKinds; ++id) {
      text += engine::Format(" equipment {{ id: {0} equipment_category: 1 }}", id);
      for (int rarity = 1; rarity <= 5; ++rarity)
        text += engine::Format(
            " equipment_rarity {{ equipment_id: {0} rarity: {1} phy_atk_min: {0} phy_atk_max: 900 }}", id, rarity);
    }
    for (uint32_t id = 1; id <= kItems; ++id)
      text += engine::Format(" item {{ id: {0} type: 5 value: {1} }}", id, id * 50);
    return text;
  }
};

void ChooseItemsAutomatically(benchmark::State& state) {
  Smithy smithy;
  const puser::Equipment& base = smithy.model->Equipments().Find(1)->User();
  for (auto _ : state) {
    smithy.model->ItemSelection().Clear();
    LevelUpMaterialSelection(base).AutoSelect(smithy.model->ItemSelection(), 50, 20000);
  }
}
BENCHMARK(ChooseItemsAutomatically)->Unit(benchmark::kMicrosecond);

void ChoosePiecesOfOneRarity(benchmark::State& state) {
  Smithy smithy;
  for (auto _ : state) benchmark::DoNotOptimize(smithy.model->CandidatesOfRarity(proto::Rarity::R));
}
BENCHMARK(ChoosePiecesOfOneRarity)->Unit(benchmark::kMicrosecond);

void PairForBatchSynthesis(benchmark::State& state) {
  Smithy smithy;
  for (auto _ : state) benchmark::DoNotOptimize(PairForSynthesis(smithy.model->SelectableEquipments()));
}
BENCHMARK(PairForBatchSynthesis)->Unit(benchmark::kMicrosecond);

void PlanTheWayToUr(benchmark::State& state) {
  Smithy smithy;
  const puser::Equipment& base = smithy.model->Equipments().Find(5)->User();
  for (auto _ : state) benchmark::DoNotOptimize(BatchRankUpPlan::For(base));
}
BENCHMARK(PlanTheWayToUr)->Unit(benchmark::kMicrosecond);

void RebuildTheMaterialList(benchmark::State& state) {
  Smithy smithy;
  for (auto _ : state) {
    smithy.model->SetInventoryCategory(InventoryCategory::ReinforcedMaterial);
    smithy.model->Update();
  }
}
BENCHMARK(RebuildTheMaterialList)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace items
