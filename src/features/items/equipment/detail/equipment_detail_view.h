// One piece of equipment in full: picture, name, power, its buttons and its tabs. EquipmentDetail fills it.

#pragma once

#include "engine/scene/component.h"
#include "features/common/icons/equipment_icon_data.h"

namespace character {
class CombatPowerValueView;
}
namespace common {
class IconPicture;
class RarityMarkView;
class RarityMarkViewLight;
}  // namespace common
namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace items {

class EquipmentCultivateSubMenuView;
class EquipmentInformationView;

class EquipmentDetailView : public engine::Component {
 public:
  EquipmentDetailView();

  void SetEquipment(const LightweightEquipment& equipment, common::EquipmentIconSize imageSize);
  void SetPower(uint32_t power);
  void SetProtect(bool isProtected);

  engine::Button& ProtectSwitch() const;
  engine::Button& FullViewButton() const;
  engine::Button& DeleteOrganizationButton() const;
  engine::Button& BoostButton() const;
  engine::Button& MaxParameterButton() const;
  EquipmentInformationView& Information() const;
  EquipmentCultivateSubMenuView& CultivateSubMenu() const;

 private:
  engine::Ref<common::IconPicture> picture{this, "picture"};
  engine::Ref<common::RarityMarkViewLight> rarityMark{this, "rarityMark"};
  engine::Ref<common::RarityMarkView> rarityStars{this, "rarityStars"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<character::CombatPowerValueView> power{this, "power"};
  engine::Ref<engine::Button> protectSwitch{this, "protectSwitch"};
  engine::Ref<engine::Button> characterFullViewButton{this, "characterFullViewButton"};
  engine::Ref<engine::Button> deleteOrganizationButton{this, "deleteOrganizationButton"};
  engine::Ref<engine::Button> buttonEquipmentBoost{this, "buttonEquipmentBoost"};
  engine::Ref<engine::Button> buttonShowMaxParameter{this, "buttonShowMaxParameter"};
  engine::Ref<engine::Image> protectIcon{this, "protectIcon"};
  engine::Ref<EquipmentInformationView> equipmentInformationView{this, "equipmentInformationView"};
  engine::Ref<EquipmentCultivateSubMenuView> equipmentCultivateSubMenuView{this, "equipmentCultivateSubMenuView"};
};

}  // namespace items
