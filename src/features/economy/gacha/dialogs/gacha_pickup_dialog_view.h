// The featured equipment of a gacha, fully grown.

#pragma once

#include "features/economy/gacha/dialogs/gacha_equipment_row.h"
#include "features/economy/gacha/rules/gacha_model.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace economy {

items::EquipmentPtr PreviewOf(const pmaster::GachaPickup& pickup);

class GachaPickupDialogView : public ui::InformationDialogView {
 public:
  void Show(const GachaModel& gacha);

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<GachaEquipmentRow, items::EquipmentPtr>> scrollList;
};

}  // namespace economy
