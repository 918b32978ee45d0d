#include "features/items/synthesis/rules/rank_up.h"

#include "features/items/enhancement/rules/level_up_materials.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_materials.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/look_up.h"
#include "master/queries/equipment.h"
#include "master/queries/items.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"

namespace items {

namespace {

master::List<pmaster::Item> RankUpMaterialsFor(const puser::Equipment& base) {
  return master::Where(master::ItemMaster::FindAllByType(proto::ItemCategory::EquipmentEvolutionMaterial),
                       [&base](const pmaster::Item& item) { return CanUseMaterial(item, base); });
}

// 2: for one category and one foe. 1: for one category. 0: for anything.
int SpecificityOf(const pmaster::Item& item) {
  return item.sub_category() == 0 ? 0 : item.sub_category2() == 0 ? 1 : 2;
}

}  // namespace

puser::Equipment AtRarity(const puser::Equipment& base, uint32_t rarity) {
  puser::Equipment raised = base;
  raised.set_rarity(rarity);
  raised.set_level(1);
  raised.set_exp(0);
  return raised;
}

puser::Equipment GetNextRankEquipment(const puser::Equipment& base) { return AtRarity(base, base.rarity() + 1); }

master::RowPtr<pmaster::Evolution> NextEvolution(const puser::Equipment& base) {
  return master::EvolutionMaster::FindBy(GroupCategory(base), base.rarity() + 1);
}

bool IsRankUpMaterial(const pmaster::Item& item, const puser::Equipment& base) {
  return item.type() == proto::ItemCategory::EquipmentEvolutionMaterial && CanUseMaterial(item, base);
}

master::RowPtr<pmaster::Item> GetMaterialItem(const puser::Equipment& base) {
  const auto usable = RankUpMaterialsFor(base);
  if (usable.empty()) return nullptr;
  for (const int tier : {2, 1, 0}) {
    const auto first =
        master::First<pmaster::Item>(usable, [tier](const auto& item) { return SpecificityOf(item) == tier; });
    if (first && OwnedQuantity(first->id()) > 0) return first;
  }
  return std::ranges::max(usable, {}, [](const pmaster::Item* item) { return OwnedQuantity(item->id()); });
}

ItemQuantities GetMaterialItems(uint32_t firstItemId, const puser::Equipment& base, uint32_t need) {
  auto candidates = RankUpMaterialsFor(base);
  std::erase_if(candidates, [](const pmaster::Item* item) { return OwnedQuantity(item->id()) == 0; });
  std::ranges::stable_sort(candidates, std::greater(), [firstItemId](const pmaster::Item* item) {
    return std::tuple(item->id() == firstItemId, item->sub_category(), item->sub_category2());
  });
  if (candidates.empty() || candidates.front()->id() != firstItemId) return {};

  ItemQuantities plan;
  for (const auto* item : candidates) {
    if (need == 0) break;
    plan[item->id()] = std::min(need, OwnedQuantity(item->id()));
    need -= plan[item->id()];
  }
  return plan;
}

RankPath RankPath::Of(const puser::Equipment& base) {
  RankPath path;
  for (puser::Equipment step = base; step.rarity() < proto::Rarity::Ur; step = GetNextRankEquipment(step)) {
    path.exp += RemainTotalExp(step);
    const auto evolution = NextEvolution(step);
    if (!evolution) continue;
    path.materialQuantity += evolution->material_quantity();
    path.materialCost += evolution->material_cost();
  }
  return path;
}

BatchRankUpPlan BatchRankUpPlan::For(const puser::Equipment& base) {
  const RankPath path = RankPath::Of(base);
  const LevelUpMaterialSelection levelUp(base);
  BatchRankUpPlan plan;
  plan.lacksLevelUp = levelUp.Fill(plan.items, path.exp) > 0;
  plan.cost = path.materialCost + CostCoin(base, levelUp.TotalExp(plan.items), {});

  const auto first = GetMaterialItem(base);
  ItemQuantities rankUp = GetMaterialItems(first ? first->id() : 0, base, path.materialQuantity);
  plan.lacksRarityUp = TotalOf(rankUp) < path.materialQuantity;
  plan.items.merge(rankUp);
  return plan;
}

}  // namespace items
