#include "features/economy/gacha/dialogs/gacha_bonus_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/economy/gacha/dialogs/gacha_pickup_dialog_view.h"

namespace economy {

void GachaBonusNode::SetBonus(const common::Bonus& bonus) {
  bonusIcon->SetBonus(bonus);
  bonusIcon->OpenDetailsOnTap();
  nameText->SetText(bonus.Name());
  descriptionText->SetText(bonus.Description());
}

void GachaBonusPickupMember::SetupRewardMemberItem(const pmaster::GachaPickup& pickup) {
  constexpr size_t kSlots = 3;
  auto bonuses = common::BonusFactory::CreateListByGroupID(pickup.reward_group_id());
  bonuses.resize(std::min(bonuses.size(), kSlots));
  member->SetEquipment(PreviewOf(pickup));
  lstBonusItem->OpenDetailsOnTap();
  lstBonusItem->SetBonuses(bonuses);
}

void GachaBonusDialogView::Show(const GachaModel& shown) {
  gacha = shown;
  rewards.emplace(*scrollView);
  members.emplace(*scrollViewPickupMember);
  stepSelectionView->Connect(gacha->GetLumpNextStep(), gacha->MaxStep());
  SetupTab();
  const auto changes = tabGroup->ObserveTabChanged().AsUnit().Merge(stepSelectionView->ObserveStepChanged().AsUnit());
  subscriptions << changes.Subscribe([this](auto) { ShowTab(tabGroup->Selected(), stepSelectionView->CurrentStep()); });
}

void GachaBonusDialogView::SetupTab() {
  using enum GachaBonusTab;
  tabGroup.emplace(*tabs);
  lumpTab = tabGroup->CreateTabNode(Lump, app::Term("Gacha/NTimes", gacha->CurrentOption().lump_num()));
  std::vector<ui::TabNodePtr> nodes;
  if (gacha->HasSingleBonus()) nodes.push_back(tabGroup->CreateTabNode(Single, app::Term("Gacha/NTimes", 1)));
  if (gacha->HasLumpBonus()) nodes.push_back(lumpTab);
  if (gacha->HasPickupBonus()) nodes.push_back(tabGroup->CreateTabNode(Pickup, app::Term("Gacha/Pickup")));
  tabGroup->Setup(nodes);
}

void GachaBonusDialogView::ShowTab(GachaBonusTab tab, uint32_t step) {
  using enum GachaBonusTab;
  stepSelectionView->SetActive(tab == Lump && gacha->Type() == GachaType::Stepup);
  scrollView->Object().SetActive(tab != Pickup);
  scrollViewPickupMember->Object().SetActive(tab == Pickup);
  if (tab == Single) return ShowRewards(gacha->Master().single_bonus_reward());
  if (tab == Lump) {
    lumpTab->tabName = app::Term("Gacha/NTimes", gacha->GetOptionByStep(step).lump_num()).ToString();
    return ShowRewards(gacha->GetOptionByStep(step).lump_bonus_reward());
  }
  members->SetList(
      master::Where(gacha->Pickups(), [](const auto& pickup) { return pickup.reward_group_id() != 0; }),
      [](GachaBonusPickupMember& row, const auto* pickup) { row.SetupRewardMemberItem(*pickup); }, {}, true);
}

void GachaBonusDialogView::ShowRewards(uint32_t rewardGroupId) {
  rewards->SetList(rewardGroupId == 0 ? common::Bonuses() : common::BonusFactory::CreateListByGroupID(rewardGroupId),
                   &GachaBonusNode::SetBonus, {}, true);
}

}  // namespace economy
