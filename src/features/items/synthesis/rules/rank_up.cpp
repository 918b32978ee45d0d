/*
 * Works out what rank-ups take. RankPath walks from the base to UR and sums experience, materials
 * and coins; BatchRankUpPlan then covers these sums from the supply. The single rank-up uses the
 * same material helpers for one step. Raised pieces are copies, so planning leaves the owned
 * record as it is.
 */
#include "features/items/synthesis/rules/rank_up.h"

#include "features/items/blacksmith/rules/material_supply.h"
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
  return ProposedMaterial(RankUpMaterialsFor(base));
}

ItemQuantities GetMaterialItems(uint32_t firstItemId, const puser::Equipment& base, uint32_t need) {
  ItemQuantities plan;
  // The supply may hold less than the need, so callers compare TotalOf with it.
  for (const auto& [id, quantity] : TakeFromSupply(RankUpMaterialsFor(base), firstItemId, need)) plan[id] = quantity;
  return plan;
}

RankPath RankPath::Of(const puser::Equipment& base) {
  RankPath path;
  puser::Equipment step = base;
  // The walk starts without the base's own experience, which is taken off once after the loop.
  step.set_exp(0);
  // A piece two rarities below UR passes twice, the second time from level 1; a piece at UR never
  // enters and needs nothing.
  for (; step.rarity() < proto::Rarity::Ur; step = GetNextRankEquipment(step)) {
    path.exp += RemainTotalExp(step);
    const auto evolution = NextEvolution(step);
    // The step's experience still counts, and the walk goes on to the next rarity.
    if (!evolution) continue;
    path.materialQuantity += evolution->material_quantity();
    path.materialCost += evolution->material_cost();
  }
  // Capped so the subtraction stops at 0: with 100 needed and 130 earned, 100 is taken off.
  path.exp -= std::min(path.exp, base.exp());
  return path;
}

BatchRankUpPlan BatchRankUpPlan::For(const puser::Equipment& base) {
  const RankPath path = RankPath::Of(base);
  const LevelUpMaterialSelection levelUp(base);
  BatchRankUpPlan plan;
  // Fill adds the items it takes to the plan and returns the experience they leave uncovered.
  plan.lacksLevelUp = levelUp.Fill(plan.items, path.exp) > 0;
  // Priced before the merge below, while the plan holds only the level-up items.
  plan.cost = path.materialCost + CostCoin(base, levelUp.TotalExp(plan.items), {});

  const auto first = GetMaterialItem(base);
  ItemQuantities rankUp = GetMaterialItems(first ? first->id() : 0, base, path.materialQuantity);
  plan.lacksRarityUp = TotalOf(rankUp) < path.materialQuantity;
  // merge skips an id that is already in the plan, so level-up and rank-up items must not share
  // ids. It also empties rankUp of what it moves, so the shortage is checked first.
  plan.items.merge(rankUp);
  return plan;
}

}  // namespace items
