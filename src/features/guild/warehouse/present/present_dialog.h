// The dialog in which the leader gives an item of the guild's warehouse to members. Other members can only look at it.

#pragma once

#include "features/guild/warehouse/present/present_receiver_view.h"
#include "features/guild/warehouse/rules/guild_warehouse.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_list_controller.h"

namespace ui {
class SliderWithButton;
}

namespace guild {

class GuildWarehouseRewardSelectDialogView : public ui::ClosableDialogView<bool> {
 public:
  // Returns true if the item was given to somebody.
  static engine::Task<bool> Ask(WarehouseItem item, uint32_t remainingPresents);

  GuildWarehouseRewardSelectDialogView();
  ~GuildWarehouseRewardSelectDialogView() override;

 private:
  void Created() override;
  void Setup(const WarehouseItem& item, PresentChoice choice, uint32_t limitPerMember);
  void ShowMembers();
  void Toggle(const GuildWarehouseWHRewardSelectNodeView& row);
  void ShowChoice();
  void ShowTotal();
  engine::Task<> Confirm();

  engine::Ref<engine::Text> personalLimit{this, "personalLimit"};
  engine::Ref<engine::Text> itemName{this, "itemName"};
  engine::Ref<engine::Text> selectedMembers{this, "selectedMembers"};
  engine::Ref<engine::Text> total{this, "total"};
  engine::Ref<engine::SceneObject> onlyForLeaders{this, "onlyForLeaders"};
  engine::Ref<common::BonusIconView> itemIcon{this, "itemIcon"};
  engine::Ref<ui::SliderWithButton> sliderQuantity{this, "sliderQuantity"};
  engine::Ref<ui::VerticalScrollView> memberList{this, "memberList"};
  engine::Ref<engine::Button> buttonOk{this, "buttonOk"};
  engine::Ref<engine::Button> buttonSelectAll{this, "buttonSelectAll"};
  engine::Ref<engine::Button> buttonClear{this, "buttonClear"};

  std::optional<ui::ScrollListController<GuildWarehouseWHRewardSelectNodeView, size_t>> rows;  // places in `choice`
  uint32_t itemId = 0;
  PresentChoice choice;
};

}  // namespace guild
