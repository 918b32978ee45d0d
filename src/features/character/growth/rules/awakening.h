// Awakening raises a piece of the highest rarities step by step. A reset takes all steps back and returns a part of
// their materials.

#pragma once

#include "features/character/growth/rules/material_cost.h"
#include "master/master_data.h"

namespace pmaster {
class EquipmentAwakening;
class EquipmentAwakeningRecipe;
}  // namespace pmaster
namespace puser {
class Equipment;
}

namespace character {

// By level; empty for a piece that can't be awakened.
master::List<pmaster::EquipmentAwakening> AwakeningSteps(const puser::Equipment& piece);
master::RowPtr<pmaster::EquipmentAwakening> NextAwakeningStep(const puser::Equipment& piece);
master::RowPtr<pmaster::EquipmentAwakeningRecipe> RecipeOf(const pmaster::EquipmentAwakening& step);
MaterialCosts GetItemListRecipe(const pmaster::EquipmentAwakeningRecipe& recipe);  // without its empty slots

// All false at the highest level.
struct AwakeningFlags {
  bool canAwaken = false;
  bool needsLimitBreak = false;
  bool needsRarityUp = false;  // only reported once the player has the materials
  bool operator==(const AwakeningFlags&) const = default;
};
// `campaign` lowers the price in coins.
AwakeningFlags EvaluateAwakening(const puser::Equipment& piece, const Holdings& holdings,
                                 const std::function<uint32_t(uint32_t)>& campaign = std::identity());
AwakeningFlags EvaluateAwakening(const puser::Equipment& piece, const app::StoredContext& stored);

struct AwakeningReset {
  // Free and without returns when the master data has no row for the piece's level.
  static AwakeningReset Of(const puser::Equipment& piece);

  uint32_t blueOrbs = 0;
  MaterialCosts returned;
};

}  // namespace character
