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
  engine::Ref<common::IconPicture> picture;
  engine::Ref<common::RarityMarkViewLight> rarityMark;
  engine::Ref<common::RarityMarkView> rarityStars;
  engine::Ref<engine::Text> nameText;
  engine::Ref<character::CombatPowerValueView> power;
  engine::Ref<engine::Button> protectSwitch, characterFullViewButton, deleteOrganizationButton;
  engine::Ref<engine::Button> buttonEquipmentBoost, buttonShowMaxParameter;
  engine::Ref<engine::Image> protectIcon;
  engine::Ref<EquipmentInformationView> equipmentInformationView;
  engine::Ref<EquipmentCultivateSubMenuView> equipmentCultivateSubMenuView;
};

}  // namespace items
