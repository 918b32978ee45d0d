// The scene "character_awakening": a list, and the page on which one piece is awakened or reset. A
// BlacksmithSceneParameter with UpgradeAwakening opens the page of its base equipment.

#pragma once

#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/character/growth/awakening/awakening_selection_controller.h"
#include "features/character/growth/awakening/upgrade_awakening_view.h"
#include "features/common/header/header_menu_view.h"
#include "scene/args/character_args.h"
#include "scene/navigation/root_behaviour.h"

namespace character {

class CharacterAwakeningRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ConnectDetail();
  void SceneParameterUpgrade(scene::BlacksmithSceneParameter& parameter);
  void EnterSelection();
  void EnterDetail(items::EquipmentPtr chosen);
  void Reload();
  rx::Guard KeepPage();
  engine::Task<> Awaken();
  engine::Task<> Reset();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<AwakeningSelectionView> awakeningSelectionView{this, "awakeningSelectionView"};
  engine::Ref<UpgradeAwakeningView> upgradeEquipmentView{this, "upgradeEquipmentView"};
  std::optional<items::LightweightEquipmentRepository> owned;
  std::optional<DeckEquipmentStateProvider> states;
  std::optional<AwakeningSelectionController> selection;
  items::EquipmentPtr piece;  // null while the list is shown
  bool isAwakening = false;   // until the result is closed, the page shows the piece as it was
};

}  // namespace character
