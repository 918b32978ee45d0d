#include "features/home/hub/field_change_menu_view.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "features/character/stats/buff_list/buff_list_view.h"
#include "features/common/header/header_menu_view.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/header/sub_menu_block_view.h"
#include "features/common/unlocks/content_button_view.h"
#include "features/common/unlocks/content_transition.h"
#include "features/home/housing/roriz_scene.h"
#include "features/home/hub/buttons/field_buttons.h"
#include "features/home/hub/buttons/field_carousel_banner_view.h"
#include "features/home/hub/buttons/field_important_mission_view.h"
#include "features/home/hub/direct_message_dialog.h"
#include "features/home/hub/field_player_status2_view.h"
#include "scene/back_key_event.h"

namespace home {

FieldChangeMenuView::FieldChangeMenuView() = default;
FieldChangeMenuView::~FieldChangeMenuView() = default;

common::HeaderMenuView& FieldChangeMenuView::Header() const { return *header; }
common::SubMenuBlockView& FieldChangeMenuView::SubMenu() const { return *subMenuBlock; }
FieldCarouselBannerView& FieldChangeMenuView::Banners() const { return *banners; }
FieldMenuButtonImportantMissionView& FieldChangeMenuView::ImportantMission() const { return *buttonImportantMission; }

void FieldChangeMenuView::Setup(RorizScene& room) {
  rorizScene = &room;
  playerStatusView->FollowPlayer();
  buffList->Setup();
  ConnectContentButtons();
  ConnectRoom(room);

  subscriptions << buttonRoriz->ObserveClicked().Subscribe([this](auto type) {
    if (!common::ContentTransition::TellIfLocked(type)) ChangeMenu();
  });
  const auto backHome = buttonBackHome->ObserveClick().Merge(header->GetHomeView().ObserveTapHomeForRoriz());
  subscriptions << backHome.Subscribe([this](auto) { ChangeMenu(); });
  RunOn(subMenuBlock->ObserveTap(common::SubMenuBlockView::Shortcut::DirectMessage), [this] {
    return DirectMessageDialog::Open([menu = subMenuBlock.Get()](bool hasMessage, bool showsBadge) {
      menu->SetDirectMessage(hasMessage, showsBadge);
    });
  });
}

void FieldChangeMenuView::ConnectContentButtons() {
  for (auto* const button : menuButtons->GetAllInChildren<common::ContentButtonView>()) {
    if (button == buttonRoriz.Get()) continue;
    subscriptions << button->ObserveClicked().Subscribe([this](auto type) {
      common::ContentTransition::Jump(type);
      subMenuBlock->SendActionLogBySceneJump(type);
    });
    subscriptions << common::BadgePolling::Instance().ObserveState(button->Type()).Subscribe([button](int state) {
      button->SetShowBadge(state != 0);
    });
  }
  if (const auto* const event = fieldRoot->GetInChildren<FieldEventButtonView>())
    subscriptions << event->ObserveClick().Subscribe(
        [this](auto) { subMenuBlock->SendActionLogBySceneJump(common::ContentType::EventPortal); });
}

void FieldChangeMenuView::ConnectRoom(RorizScene& room) {
  RorizView& view = room.View();
  view.Connect(*subMenuBlock);
  subscriptions << room.ObserveBadge().Subscribe([this](bool isOn) { buttonRoriz->SetShowBadge(isOn); });
  subscriptions << view.ObserveViewMode().Subscribe(
      [this](RorizView::ViewMode viewMode) { Object().SetActive(viewMode == RorizView::ViewMode::Default); });
}

void FieldChangeMenuView::SetMode(Mode value) {
  using enum common::HeaderCurrency;
  mode = value;
  const bool isRoom = mode == Mode::Roriz;
  fieldRoot->SetActive(!isRoom);
  rorizRoot->SetActive(isRoom);
  if (rorizScene) rorizScene->View().SetRoomMode(isRoom);

  const auto place = isRoom ? common::ContentType::Hideout : common::ContentType::Home;
  header->GetHomeView().SetType(place);
  subMenuBlock->SetType(place);
  header->Currencies().ShowOnly(isRoom ? std::vector{RedOrb, Like, RorizCoin, InteriorCoin}
                                       : std::vector{RedOrb, BlueOrb, Dodo});
  backKeyEvent = isRoom ? scene::BackKeyEvent::RedirectTo(*buttonBackHome) : rx::Disposable();
}

void FieldChangeMenuView::ChangeMenu() {
  SetMode(mode == Mode::Home ? Mode::Roriz : Mode::Home);
  modeChanged.OnNext(mode);
}

}  // namespace home
