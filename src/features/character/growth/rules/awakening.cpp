/*
 * Looks up the awakening steps of a piece of equipment, judges whether the next one can be taken,
 * and works out which materials a reset returns. A piece leads through its master row to a group
 * of steps, and each step leads to a recipe. Both the check and the reset read recipes through
 * GetItemListRecipe, so they agree on what a step costs.
 */
#include "features/character/growth/rules/awakening.h"

#include <algorithm>
#include <cmath>

#include "features/items/equipment/rules/user_equipment.h"
#include "master/look_up.h"
#include "master/queries/boosts.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"
#include "puser/equipment.pb.h"

namespace character {
namespace {

// Keeps one entry for each item: adding 3 of an item already listed with 5 makes 8, not a second
// line.
void AddAwakeningRecipeItem(MaterialCosts& total, const MaterialCost& cost) {
  const auto found = std::ranges::find(total, cost.itemId, &MaterialCost::itemId);
  if (found == total.end())
    total.push_back(cost);
  else
    found->count += cost.count;
}

}  // namespace

master::List<pmaster::EquipmentAwakening> AwakeningSteps(const puser::Equipment& piece) {
  const auto rows = master::CharacterAwakeningMaster::FindGroupById(items::MasterOf(piece).equipment_awakening_id());
  return master::SortedBy<&pmaster::EquipmentAwakening::lv>(rows);
}

// Empty when the group has no step one above the present awakening, as after the last one.
master::RowPtr<pmaster::EquipmentAwakening> NextAwakeningStep(const puser::Equipment& piece) {
  return master::FirstWith<&pmaster::EquipmentAwakening::id, &pmaster::EquipmentAwakening::lv>(
      items::MasterOf(piece).equipment_awakening_id(), piece.awakening() + 1);
}

master::RowPtr<pmaster::EquipmentAwakeningRecipe> RecipeOf(const pmaster::EquipmentAwakening& step) {
  return master::FirstWith<&pmaster::EquipmentAwakeningRecipe::id>(step.recipe_id());
}

// The recipe has six fixed pairs of columns; an item id of 0 marks an unused pair and is dropped.
// The others keep their order.
MaterialCosts GetItemListRecipe(const pmaster::EquipmentAwakeningRecipe& recipe) {
  MaterialCosts costs{{recipe.item_id_1(), recipe.item_count1()}, {recipe.item_id_2(), recipe.item_count2()},
                      {recipe.item_id_3(), recipe.item_count3()}, {recipe.item_id_4(), recipe.item_count4()},
                      {recipe.item_id_5(), recipe.item_count5()}, {recipe.item_id_6(), recipe.item_count6()}};
  std::erase_if(costs, [](const MaterialCost& cost) { return cost.itemId == 0; });
  return costs;
}

// Without a next step or its recipe, all flags stay at their defaults. The campaign function turns
// the recipe's price into the one to pay, and is called only if materials, rarity and limit break
// already suffice.
AwakeningFlags EvaluateAwakening(const puser::Equipment& piece, const Holdings& holdings,
                                 const std::function<uint32_t(uint32_t)>& campaign) {
  const auto next = NextAwakeningStep(piece);
  const auto recipe = next ? RecipeOf(*next) : nullptr;
  if (!recipe) return {};
  const bool hasMaterials = holdings.Covers(GetItemListRecipe(*recipe));
  const bool hasRarity = piece.rarity() >= proto::Rarity::Ur;
  const bool hasLimitBreak = piece.limit_break() >= next->unlock_limit_break();
  // A missing limit break is reported whatever else is lacking, but a missing rarity only once the
  // materials are there. A piece below Ur without materials therefore sets no rarity hint.
  return {.canAwaken = hasMaterials && hasRarity && hasLimitBreak && holdings.dodo >= campaign(recipe->dodo()),
          .needsLimitBreak = !hasLimitBreak,
          .needsRarityUp = hasMaterials && !hasRarity};
}

// Supplies the player's own holdings and boosted price. The lambda's reference to the stored data
// is used within this call alone.
AwakeningFlags EvaluateAwakening(const puser::Equipment& piece, const app::StoredContext& stored) {
  return EvaluateAwakening(piece, Holdings::Of(stored), [&stored](uint32_t price) {
    return master::BoostMaster::GetBoostValue(stored, proto::BoostSourceMain::EquipmentAwakeningCost, price);
  });
}

// Gives an empty result when the master data has no reset row for the present awakening.
AwakeningReset AwakeningReset::Of(const puser::Equipment& piece) {
  const auto row = master::CharacterAwakeningMaster::FindAwakeningResetByLevel(piece.awakening());
  if (!row) return {};
  MaterialCosts spent;
  for (const auto* step : AwakeningSteps(piece)) {
    const auto recipe = RecipeOf(*step);
    // Counts the steps up to and including the present one: at awakening 3, those of levels 1 to
    // 3. A step without a recipe adds nothing.
    if (step->lv() > piece.awakening() || !recipe) continue;
    // The items are added up over all steps before the return rate applies, so each total is
    // rounded up once. At 50 percent, two steps of 3 give 6 and return 3, where rounding each step
    // would return 4.
    for (const MaterialCost& cost : GetItemListRecipe(*recipe)) AddAwakeningRecipeItem(spent, cost);
  }
  // In single precision, as the server computes it.
  for (MaterialCost& cost : spent)
    cost.count = static_cast<uint32_t>(std::ceil(row->return_rate() / 100.f * static_cast<float>(cost.count)));
  return {row->required_material_quantity(), spent};
}

}  // namespace character
