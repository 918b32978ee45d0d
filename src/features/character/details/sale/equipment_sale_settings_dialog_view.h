// Chooses which categories and rarities the automatic choice of a sale takes.

#pragma once

#include "features/character/decks/selection/filter_button_object.h"
#include "features/character/details/rules/equipment_detail_group.h"
#include "features/character/details/rules/equipment_sale_settings.h"
#include "ui/dialogs/closable_dialog.h"

namespace character {

class EquipmentSaleSettingsDialogView : public ui::ClosableDialogView<std::optional<EquipmentSaleSettings>> {
 public:
  // Starts from the saved settings, and saves nothing itself.
  static rx::Disposable Open(EquipmentDetailGroup group, std::function<void(const EquipmentSaleSettings&)> onOk);

 private:
  void Show(EquipmentDetailGroup group);
  void Refresh(EquipmentDetailGroup group);

  engine::Ref<engine::Text> title{this, "title"};
  engine::RefList<FilterButtonObject> categoryToggles{this, "categoryToggles", 4};  // as CategoriesOf
  engine::RefList<FilterButtonObject> rarityToggles{this, "rarityToggles", 6};      // from rarity 1
  engine::Ref<engine::Button> okButton{this, "okButton"};
  EquipmentSaleSettings settings;
};

}  // namespace character
