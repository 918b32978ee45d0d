// One piece with its next awakening step: what it grants and what it takes.

#pragma once

#include "features/character/growth/awakening/awakening_dialogs.h"
#include "features/character/growth/material_slots_view.h"
#include "features/common/icons/equipment_icon_view.h"
#include "features/items/blacksmith/parts/decision_button.h"
#include "ui/images/asset_bundle_image.h"

namespace character {

// Presents a piece and its next awakening step, and leaves all actions to its owner. The owner
// calls Show for each piece and again after the stored data changes, since the view keeps no piece
// to refresh itself from. Taps leave as observables, and the level-up effect is a task to be
// awaited.
class UpgradeAwakeningView : public engine::Component {
 public:
  void Show(const items::LightweightEquipment& piece, items::EquipmentState state);
  engine::Task<> PlayLevelUp(uint32_t level);

  // The owner gets the button itself, because it uses both its taps and the price question built
  // from it.
  items::DecisionButton& AwakenButton() const { return *currencyButton; }
  rx::Observable<rx::Unit> ObserveIconClicked() const { return equipmentIconView->ObserveClicked(); }
  rx::Observable<rx::Unit> ObserveOnClickRecipeDetail() const { return buttonRecipeDetail->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveOnClickAwakeningReset() const { return buttonAwakeningReset->ObserveClick(); }

 private:
  // Called by Show; reads what the player holds at that moment.
  void ShowRequirements(const puser::Equipment& piece);

  engine::Ref<ui::AssetBundleImage> deviceAwakeningImage{this, "deviceAwakeningImage"};
  // Both take the colour of an awakening stage: bgEffect that of the current level on each Show,
  // lvUpEffect that of the new level while it plays.
  engine::Ref<engine::RawImage> bgEffect{this, "bgEffect"}, lvUpEffect{this, "lvUpEffect"};
  engine::Ref<common::EquipmentIconView> equipmentIconView{this, "equipmentIconView"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, combatPowerText{this, "combatPowerText"};
  engine::Ref<engine::Text> titleLevelText{this, "titleLevelText"}, titleNextLevelText{this, "titleNextLevelText"};
  // Shown only together with the materials and the button, when the next step has a recipe.
  engine::Ref<engine::SceneObject> nextLevel{this, "nextLevel"};
  engine::Ref<AwakeningEffectListItemView> effects{this, "effects"};
  engine::Ref<MaterialSlotsView> materials{this, "materials"};
  // Carries one message at a time: highest level, rarity, or limit break.
  engine::Ref<engine::Text> warningText{this, "warningText"};
  engine::Ref<items::DecisionButton> currencyButton{this, "currencyButton"};
  engine::Ref<engine::Button> buttonRecipeDetail{this, "buttonRecipeDetail"};
  engine::Ref<engine::Button> buttonAwakeningReset{this, "buttonAwakeningReset"};
};

}  // namespace character
