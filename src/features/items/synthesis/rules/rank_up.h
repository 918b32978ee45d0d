// Raising the rarity of a piece with items: one step, or all the way to UR.

#pragma once

#include "features/items/blacksmith/rules/item_selection.h"
#include "master/master_data.h"
#include "puser/equipment.pb.h"

namespace pmaster {
class Evolution;
class Item;
}  // namespace pmaster

namespace items {

// A copy at that rarity, back at level 1.
puser::Equipment AtRarity(const puser::Equipment& base, uint32_t rarity);
puser::Equipment GetNextRankEquipment(const puser::Equipment& base);
master::RowPtr<pmaster::Evolution> NextEvolution(const puser::Equipment& base);  // null at the top

bool IsRankUpMaterial(const pmaster::Item& item, const puser::Equipment& base);
// The item to propose: an owned one, the most specific first; otherwise the most plentiful.
master::RowPtr<pmaster::Item> GetMaterialItem(const puser::Equipment& base);
// Up to `need` owned items: the first one, then the most specific. None when the player lacks the first.
ItemQuantities GetMaterialItems(uint32_t firstItemId, const puser::Equipment& base, uint32_t need = UINT32_MAX);

// The total price of all steps to UR, including the levels between them.
struct RankPath {
  static RankPath Of(const puser::Equipment& base);

  uint32_t exp = 0, materialQuantity = 0, materialCost = 0;
};

// The owned items that go towards that.
struct BatchRankUpPlan {
  static BatchRankUpPlan For(const puser::Equipment& base);
  bool IsProficient() const { return !lacksLevelUp && !lacksRarityUp; }

  ItemQuantities items;
  bool lacksLevelUp = false, lacksRarityUp = false;
  uint32_t cost = 0;  // before campaigns
};

}  // namespace items
