// The materials of an elixir or an awakening: how many the player has, and how many it takes.

#pragma once

#include "engine/ui/text.h"
#include "features/character/growth/rules/material_cost.h"
#include "features/common/icons/item_icon_view.h"
#include "ui/lists/recycle_prefab.h"

namespace character {

// A tap describes the item.
class CharacterElixirMaterialSlotView : public engine::Component {
 public:
  void Show(const MaterialCost& cost, uint64_t owned);

 private:
  void Created() override;

  engine::Ref<common::ItemIconView> itemIconView{this, "itemIconView"};
  engine::Ref<engine::Text> ownedCountText{this, "ownedCountText"}, costCountText{this, "costCountText"};
  uint32_t id = 0, quantity = 0;
};

class MaterialSlotsView : public engine::Component {
 public:
  void Show(const MaterialCosts& costs, const Holdings& holdings);

 private:
  engine::Nested<ui::RecyclePrefab<CharacterElixirMaterialSlotView>> slots{this, "slots"};
};

// The card of an item, beside its icon.
void OpenItemDetails(engine::SceneObject& icon, uint32_t itemId, uint32_t quantity);

}  // namespace character
