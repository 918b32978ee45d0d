/*
 * Builds the screen of equipment achievements and sends the player's receipts to the server. Two
 * rows of tabs pick a place of wear and a kind of growth, and their indices point into the
 * positions that Refresh evaluates anew from the stored data. A tap on a step goes from its card
 * through receipts to Receive, and the changed stored data then calls Refresh, which redraws
 * badges, list and totals. Tabs are made once per visit, so positions must keep their order until
 * the scene is left.
 */
#include "features/character/achievement_equipment/screen/achievement_equipment_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "audio/bgm_helper.h"
#include "engine/text/names.h"
#include "features/character/achievement_equipment/screen/equipment_achievement_dialogs.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/icons/equipment_slot_views.h"
#include "net/api/job_api.h"
#include "pmaster/achievement.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/messages/general_message.h"
#include "ui/tabs/tab_button_view.h"

namespace character {

engine::Task<> AchievementEquipmentRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("AchievementEquipment/AchievementEquipment"),
                                        .type = common::ContentType::AchievementEquipment});
  // Fixed before the first Refresh, which evaluates with it. One moment for the whole visit keeps
  // steps that open meanwhile from shifting the positions and types that the tab indices refer to.
  openedAt = app::AppDateTime::Now();
  // Fills positions, from which SetUpPositions makes the tabs. No nodes exist yet, so the badge
  // loops do nothing here.
  Refresh();
  SetUpPositions();
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().Subscribe(
      [this](const auto&) { Refresh(); });
  subscriptions << powerButton->ObserveClick().Subscribe([](auto) {
    const auto gains = ParameterFactory::CreateByAchievementEquipment(app::StoredContext::Instance()).Parameter();
    ui::OpenClosable<AchievementParameterDialogView>([gains](auto& view) { view.Setup(gains); }).Forget();
  });
  subscriptions << stampRewardButton->ObserveClick().Subscribe(
      [](auto) { ui::OpenClosable<StampRewardDialogView>([](auto&) {}).Forget(); });
  RunOn(rx::Observable<const pmaster::AchievementEquipment*>(receipts),
        [this](const auto* step) { return Receive(step); });
  return engine::Finished();
}

// ---- tabs

void AchievementEquipmentRootBehaviour::SetUpPositions() {
  for (const auto& each : positions) {
    // The node is added before its index is captured, so the first gets 0 and node i stands for
    // positions[i].
    const auto node = positionNodes.emplace_back(
        std::make_shared<ui::TabButtonGroupNode>(AchievementEquipmentUtility::PositionName(each.position)));
    subscriptions << node->onSelect.Subscribe(
        [this, index = positionNodes.size() - 1](auto) { SelectPosition(index); });
  }
  positionTabs->Setup(positionNodes);
  for (size_t i = 0; i < positionNodes.size(); ++i) {
    auto& tab = *positionTabs->FindView(positionNodes[i]);
    tab.SetTabIcon(common::EquipmentPositionIconSettings::Find(positions[i].position));
    tab.Object().SetName(engine::EnumName(positions[i].position) + "Tab");
  }
  if (!positionNodes.empty()) positionTabs->SelectNode(0);
}

void AchievementEquipmentRootBehaviour::SelectPosition(size_t index) {
  position = index;
  // Drops the tabs of the previous position together with their subscriptions. Until a type is
  // selected below, the member type still holds an index into the previous position's types, so
  // nothing in between may call Refresh.
  typeNodes.clear();
  typeSelections.Clear();
  for (const auto& each : positions[position].types) {
    const auto node = typeNodes.emplace_back(
        std::make_shared<ui::TabButtonGroupNode>(AchievementEquipmentUtility::TypeTabName(each.type)));
    typeSelections << node->onSelect.Subscribe([this, i = typeNodes.size() - 1](auto) { SelectType(i); });
  }
  typeTabs->Setup(typeNodes);
  for (size_t i = 0; i < typeNodes.size(); ++i)
    typeTabs->FindView(typeNodes[i])->Object().SetName(engine::EnumName(positions[position].types[i].type) + "Tab");
  typeTabs->SelectNode(0);
}

void AchievementEquipmentRootBehaviour::SelectType(size_t index) {
  type = index;
  // With no remembered order all achievements compare equal in ShowList, so the stable sort leaves
  // them as the rules ordered them, with what can be received first.
  shownOrder.clear();
  // Must come before Refresh, because ShowList reads the scroll position and restores it.
  achievementScrollView->MoveToTargetPosition({});
  Refresh();
}

// ---- showing

void AchievementEquipmentRootBehaviour::Refresh() {
  const auto& stored = app::StoredContext::Instance();
  positions = FindEquipmentAchievements(stored, openedAt);
  for (size_t i = 0; i < positionNodes.size(); ++i)
    positionNodes[i]->isShowBadge = positions[i].Status() == ReceiveStatus::CanReceive;
  for (size_t i = 0; i < typeNodes.size(); ++i)
    typeNodes[i]->isShowBadge = positions[position].types[i].Status() == ReceiveStatus::CanReceive;
  ShowList();
  totalPower->SetText(app::ToCommaString(ParameterFactory::CreateByAchievementEquipment(stored).Power()));
  stampRewardBadge->SetActive(StampRewards(stored, openedAt).Status() == ReceiveStatus::CanReceive);
}

void AchievementEquipmentRootBehaviour::ShowList() {
  auto shown = positions.empty() ? std::vector<EquipmentAchievement>() : positions[position].types[type].achievements;
  // Achievements keep their order while the player receives their rewards.
  const auto idOf = [](const EquipmentAchievement& achievement) { return achievement.steps[0].row->id(); };
  // Sorts by the place in the previous list. If 7, 3, 9 were shown and the rules now give 3, 9, 7,
  // the places are 1, 2, 0 and the list stays 7, 3, 9. An id not shown before gets the end as its
  // place and follows the known ones.
  std::ranges::stable_sort(shown, {}, [&](const auto& each) { return std::ranges::find(shownOrder, idOf(each)); });
  shownOrder.clear();
  std::ranges::transform(shown, std::back_inserter(shownOrder), idOf);
  // Holds its own copy of the list, since cells may be filled after this method has returned.
  const auto fill = [this, shown](engine::SceneObject& cell, int index) {
    cell.Get<EquipmentAchievementView>()->Show(shown[static_cast<size_t>(index)],
                                               [this](const auto& step) { receipts.OnNext(&step); });
  };
  // Read before the reset and set again after it, so the list doesn't jump when a receipt
  // refreshes it.
  const auto scrolledTo = achievementScrollView->GetContentPosition();
  achievementScrollView->UseCells<EquipmentAchievementView>();
  achievementScrollView->ResetList(static_cast<int>(shown.size()), fill, {}, true);
  achievementScrollView->MoveToTargetPosition(scrolledTo);
}

engine::Task<> AchievementEquipmentRootBehaviour::Receive(const pmaster::AchievementEquipment* step) {
  // Taken before the request, since the message compares the power on both sides of it. The list
  // isn't refreshed here; that is left to the subscription to the stored data.
  const auto powerBefore = static_cast<int>(TotalFightingPower());
  co_await net::AchievementEquipmentApi::Receive(step->id(), step->seq());
  ui::GeneralMessage::Instance().ChangeFightingPower(powerBefore, static_cast<int>(TotalFightingPower()));
}

}  // namespace character
