// The item that a battle spends: how many the player holds, and how many it takes.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "ui/images/asset_bundle_image.h"

namespace dungeons {

class DungeonBattleStartCostView : public engine::Component {
 public:
  void SetBattleStartCost(const DungeonBattleStartCost& value);
  void SetVisibleCost(bool isVisible);  // otherwise it says that the battle is free

 private:
  void Created() override;
  void ShowQuantity(uint32_t held);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> resourceImage{this, "resourceImage"};
  engine::Ref<engine::Text> labelText{this, "labelText"}, quantityText{this, "quantityText"};
  engine::Ref<engine::SceneObject> iconFreeObject{this, "iconFreeObject"};

  DungeonBattleStartCost cost;
  rx::SerialDisposable quantity, popup;
};

}  // namespace dungeons
