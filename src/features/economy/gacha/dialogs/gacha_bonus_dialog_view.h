// The bonus rewards of a draw: with a single one, with the lump of each step, and with each pickup.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/economy/gacha/dialogs/gacha_equipment_row.h"
#include "features/economy/gacha/dialogs/gacha_step_selection_view.h"
#include "features/economy/gacha/rules/gacha_model.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace economy {

enum class GachaBonusTab { Single, Lump, Pickup };

class GachaBonusNode : public engine::Component {
 public:
  void SetBonus(const common::Bonus& bonus);

 private:
  engine::Ref<common::BonusIconView> bonusIcon{this, "bonusIcon"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, descriptionText{this, "descriptionText"};
};

class GachaBonusPickupMember : public engine::Component {
 public:
  void SetupRewardMemberItem(const pmaster::GachaPickup& pickup);

 private:
  engine::Ref<GachaEquipmentRow> member{this, "member"};
  engine::Ref<common::BonusIconListView> lstBonusItem{this, "lstBonusItem"};
};

class GachaBonusDialogView : public ui::InformationDialogView {
 public:
  void Show(const GachaModel& shown);  // only for a gacha with a bonus

 private:
  void SetupTab();
  void ShowTab(GachaBonusTab tab, uint32_t step);
  void ShowRewards(uint32_t rewardGroupId);

  engine::Ref<ui::TabButtonGroup> tabs{this, "tabs"};
  engine::Ref<GachaStepSelectionView> stepSelectionView{this, "stepSelectionView"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<ui::VerticalScrollView> scrollViewPickupMember{this, "scrollViewPickupMember"};
  std::optional<GachaModel> gacha;
  std::optional<ui::GeneralTabGroup<GachaBonusTab>> tabGroup;
  ui::TabNodePtr lumpTab;
  std::optional<ui::ScrollListController<GachaBonusNode, common::Bonus>> rewards;
  std::optional<ui::ScrollListController<GachaBonusPickupMember, const pmaster::GachaPickup*>> members;
};

}  // namespace economy
