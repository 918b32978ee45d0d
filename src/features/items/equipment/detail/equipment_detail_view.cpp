#include "features/items/equipment/detail/equipment_detail_view.h"

#include "engine/ui/theme.h"
#include "features/common/icons/icon_picture.h"
#include "features/items/equipment/detail/equipment_cultivate_sub_menu.h"
#include "features/items/equipment/detail/equipment_information_view.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/queries/equipment.h"
#include "puser/equipment.pb.h"

namespace items {

EquipmentDetailView::EquipmentDetailView() = default;

void EquipmentDetailView::SetEquipment(const LightweightEquipment& equipment, common::EquipmentIconSize imageSize) {
  const uint32_t rarity = equipment.User().rarity();
  picture->Show(common::EquipmentIconDataFactory::CreateIconAssetPath(equipment.Master(), imageSize), rarity,
                ParseBgColor(equipment.Master()));
  rarityMark->SetRarity(rarity);
  rarityStars->SetRarity(rarity);
  nameText->SetText(master::GetName(equipment.Master()));
}

void EquipmentDetailView::SetPower(uint32_t value) { power->SetValue(value); }

void EquipmentDetailView::SetProtect(bool isProtected) {
  protectIcon->SetSprite(engine::Glyph(isProtected ? "lock" : "unlock"));
  protectIcon->SetColor(engine::ThemeColor(isProtected ? "warning" : "muted"));
}

engine::Button& EquipmentDetailView::ProtectSwitch() const { return *protectSwitch; }
engine::Button& EquipmentDetailView::FullViewButton() const { return *characterFullViewButton; }
engine::Button& EquipmentDetailView::DeleteOrganizationButton() const { return *deleteOrganizationButton; }
engine::Button& EquipmentDetailView::BoostButton() const { return *buttonEquipmentBoost; }
engine::Button& EquipmentDetailView::MaxParameterButton() const { return *buttonShowMaxParameter; }
EquipmentInformationView& EquipmentDetailView::Information() const { return *equipmentInformationView; }
EquipmentCultivateSubMenuView& EquipmentDetailView::CultivateSubMenu() const { return *equipmentCultivateSubMenuView; }

}  // namespace items
