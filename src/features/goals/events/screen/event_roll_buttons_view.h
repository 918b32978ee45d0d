// The buttons for one roll and for several, with their cost. If no roll is possible, the reason shows.

#pragma once

#include "engine/ui/button.h"
#include "features/goals/events/rules/roll_rules.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/texts/localize_format_text.h"

namespace goals {

class EventRollButtonsView : public engine::Component {
 public:
  void Show(const RollRules& rules, const RollProgress& progress);
  // Emits the number of rolls.
  rx::Observable<uint32_t> ObserveRoll() const;

 private:
  engine::Ref<engine::Button> rollButton{this, "rollButton"}, multiRollButton{this, "multiRollButton"};
  engine::Ref<engine::Text> rollLabel{this, "rollLabel"}, freeRollsText{this, "freeRollsText"};
  engine::Ref<engine::SceneObject> itemCost{this, "itemCost"}, readyGlow{this, "readyGlow"};
  engine::Ref<ui::AssetBundleImage> itemIcon{this, "itemIcon"}, multiItemIcon{this, "multiItemIcon"},
      ownedItemIcon{this, "ownedItemIcon"};
  engine::Ref<engine::Text> itemCostText{this, "itemCostText"}, multiItemCostText{this, "multiItemCostText"};
  engine::Ref<ui::LocalizeFormatText> multiRollText{this, "multiRollText"};
  engine::Ref<engine::Text> ownedItemsText{this, "ownedItemsText"}, reasonText{this, "reasonText"};
  uint32_t itemId = 0, multiRollCount = 0;
};

}  // namespace goals
