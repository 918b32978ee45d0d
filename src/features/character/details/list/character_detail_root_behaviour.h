// The scene "character_detail": the list of owned characters or accessories, and the page of one of them. The list
// keeps its tab, order and position while the page is shown.

#pragma once

#include "features/character/details/rules/equipment_detail_group.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}  // namespace common
namespace items {
class EquipmentDetailView;
}  // namespace items

namespace character {

class EquipmentSelectionController;
class EquipmentSelectionView;

class CharacterDetailRootBehaviour : public scene::RootBehaviour {
 public:
  CharacterDetailRootBehaviour();
  ~CharacterDetailRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void Destroyed() override;
  void EnterSelection();
  void EnterDetail(const items::EquipmentPtr& equipment);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<EquipmentSelectionView> equipmentSelectionView{this, "equipmentSelectionView"};
  engine::Ref<engine::SceneObject> detailPage{this, "detailPage"};
  engine::Ref<items::EquipmentDetailView> equipmentDetailView{this, "equipmentDetailView"};

  EquipmentDetailGroup group = EquipmentDetailGroup::Character;
  std::unique_ptr<EquipmentSelectionController> selection;
  rx::SerialDisposable detail;
};

}  // namespace character
