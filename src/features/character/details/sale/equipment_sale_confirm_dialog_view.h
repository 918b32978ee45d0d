// Shows what a sale gives up and what it brings.

#pragma once

#include "engine/ui/text.h"
#include "features/character/decks/selection/equipment_selection_scroll_list.h"
#include "features/character/details/requests/equipment_sale.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "ui/dialogs/confirm_dialog.h"

namespace character {

class EquipmentSaleConfirmDialogView : public ui::ConfirmDialogView<> {
 public:
  // Dispose the result before `sale` and `states`.
  static rx::Disposable Open(EquipmentDetailGroup group, const EquipmentSale& sale,
                             const items::IEquipmentStateProvider& states, std::function<void()> onOk);

 private:
  rx::Disposable Show(EquipmentDetailGroup group, const EquipmentSale& sale,
                      const items::IEquipmentStateProvider& states);

  engine::Ref<engine::Text> titleText{this, "titleText"}, messageText{this, "messageText"};
  engine::Ref<items::InventoryIconListView> equipmentList{this, "equipmentList"};
  engine::Ref<common::BonusIconListView> resultList{this, "resultList"};
  engine::Ref<engine::Text> salePriceText{this, "salePriceText"};
};

}  // namespace character
