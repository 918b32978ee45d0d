// A piece of equipment in the lists of the gacha's dialogs. Its icon and its button open the details.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/equipment_icon_view.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace economy {

class GachaEquipmentRow : public engine::Component {
 public:
  void SetEquipment(items::EquipmentPtr value, bool showsBoost = false);

 private:
  void Created() override;

  engine::Ref<common::EquipmentIconView> equipmentIcon{this, "equipmentIcon"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Button> detailButton{this, "detailButton"};
  items::EquipmentPtr equipment;
  rx::SerialDisposable detail;  // closes with the list
};

}  // namespace economy
