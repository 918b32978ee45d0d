#include "features/items/blacksmith/menu/blacksmith_menu_presenter.h"

#include "app/stored_data/stored_context.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/economy/passes/rules/advertisement.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "proto/stored_character.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace items {

BlacksmithMenuPresenter::BlacksmithMenuPresenter(BlacksmithMenuView& menuView, BlacksmithSceneType family,
                                                 const rx::Observable<uint64_t>& baseEquipmentIds)
    : view(menuView), tabs(GetNodeList(family)) {
  for (size_t i = 0; i < tabs.size(); ++i) {
    using ui::TutorialEvCode;
    engine::Button& button = view->Tab(i);
    subscriptions << button.ObserveClick().Subscribe([this, i](auto) { Click(tabs[i]); });
    if (tabs[i].titleType == SubTitleType::LevelUp)
      subscriptions << ui::TutorialEventMaker::BindToButton(button, TutorialEvCode::Blacksmith_LevelUpButton);
    if (tabs[i].titleType == SubTitleType::Enhancement)
      subscriptions << ui::TutorialEventMaker::BindToButton(button, TutorialEvCode::Blacksmith_EnhanceButton);
  }
  subscriptions << baseEquipmentIds.Subscribe([this](uint64_t id) {
    baseEquipmentId = id;
    ShowTabs();
  });
  subscriptions << app::StoredContext::Instance().ObserveChangedStoredDataDelta<proto::StoredEquipment>().Subscribe(
      [this](const auto&) { ShowTabs(); });
}

bool BlacksmithMenuPresenter::ContainsSubTitle(SubTitleType menu) const {
  return std::ranges::count(tabs, menu, &BlacksmithTab::titleType) > 0;
}

void BlacksmithMenuPresenter::SetSubTitle(SubTitleType menu) {
  if (!ContainsSubTitle(menu)) return;
  selected = &*std::ranges::find(tabs, menu, &BlacksmithTab::titleType);
  ShowTabs();
  selections.OnNext(selected);
}

auto BlacksmithMenuPresenter::StateOf(const BlacksmithTab& tab) const -> State {
  if (common::ContentLock::IsLock(tab.contentType)) return State::Locked;
  if (&tab == selected) return State::Selected;
  const auto base = FindUserEquipment(baseEquipmentId);
  return !base || CanEnableSubmenu(*base, tab.titleType) ? State::Unselected : State::Unselectable;
}

void BlacksmithMenuPresenter::Click(const BlacksmithTab& tab) {
  const State state = StateOf(tab);
  if (state == State::Locked) ui::OpenOk(common::ContentLock::GetUnlockConditionText(tab.contentType));
  if (state == State::Unselected) SetSubTitle(tab.titleType);
}

void BlacksmithMenuPresenter::ShowTabs() {
  if (!view) return;
  for (size_t i = 0; i < tabs.size(); ++i) {
    const State state = StateOf(tabs[i]);
    const auto video = tabs[i].advertisement ? economy::AdvertisementRepository::CreateByType(*tabs[i].advertisement)
                                             : economy::Advertisement::None();
    if (state == State::Selected && video.IsShowBadge()) video.ShowedBadge();
    view->Tab(i).Show(tabs[i], state, state != State::Locked && video.IsShowBadge());
  }
}

}  // namespace items
