#include "features/home/housing/roriz_view.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/common/header/sub_menu_block_view.h"
#include "features/home/housing/book/chara_book_dialog.h"
#include "features/home/housing/book/complete_reward_dialog.h"
#include "features/home/housing/good_list_dialog.h"
#include "features/home/housing/placement/placement_flows.h"
#include "features/home/housing/room/roriz_room.h"
#include "features/home/housing/roriz_dialog.h"
#include "features/home/housing/rules/roriz_ap.h"
#include "features/home/housing/rules/roriz_item_repository.h"
#include "features/home/housing/shop/roriz_shop_dialog.h"
#include "features/home/housing/thanks_dialogs.h"
#include "master/queries/events.h"
#include "pmaster/event.pb.h"
#include "proto/field.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/marquee/general_marquee.h"
#include "ui/messages/follow_others.h"

namespace home {

void RorizView::Created() {
  screenTap->SetEnable(false);
  ShowMode();
}

void RorizView::Setup(RorizRoom& shownRoom, bool isTutorialRoom) {
  const auto& stored = app::StoredContext::Instance();
  room = shownRoom;
  isTutorial = isTutorialRoom;
  interiorLock->SetActive(static_cast<bool>(master::AprilFoolMaster::FindInSession()));

  subscriptions << viewMode.Subscribe([this](auto) { ShowMode(); });
  subscriptions << summonItemButton->ObserveClick().Subscribe(
      [this](auto) { SetupViewMode(ViewMode::SummonItemSetting); });
  subscriptions << shopButton->ObserveClick().Subscribe([this](auto) { Open(RorizMenu::Shop); });
  RunOn(opened.Observe(), [this](RorizMenu menu) { return RunMenu(menu); });
  RunOn(settingModeAsked.Observe(), [this](ViewMode mode) { return RunSettingMode(mode); });
  RunOn(interiorButton->ObserveClick(), [this] { return TryInteriorSetting(); });
  RunOn(apItemButton->ObserveTapSetItem(), [this] { return ChooseApItem(isTutorial); });

  const auto changes = RorizCharaBookRepository(stored)
                           .ObserveUpdate()
                           .Merge(RorizCompleteRewardRepository(stored).ObserveUpdate())
                           .Merge(RorizShopAdvertisementBadge::ObserveUpdate());
  subscriptions << changes.Subscribe([this](auto) { UpdateBadges(); });
  subscriptions << ui::FollowOthers(&ui::UpdateStoredData);  // other players like the room
  subscriptions << goodList->ObserveIsShowBadge().Subscribe(
      [this](bool isOn) { badges[static_cast<size_t>(RorizMenu::Likes)] = isOn; });
}

void RorizView::Connect(common::SubMenuBlockView& subMenu) {
  using Shortcut = common::SubMenuBlockView::Shortcut;
  constexpr std::pair<Shortcut, RorizMenu> kShortcuts[] = {
      {Shortcut::CharacterBook, RorizMenu::CharaBook}, {Shortcut::CompleteReward, RorizMenu::CompleteReward},
      {Shortcut::ThankingList, RorizMenu::Thanks},     {Shortcut::LikeList, RorizMenu::Likes},
      {Shortcut::RandomVisit, RorizMenu::RandomVisit}, {Shortcut::Camera, RorizMenu::Camera},
  };
  for (const auto& [shortcut, menu] : kShortcuts) {
    subscriptions << subMenu.ObserveTap(shortcut).Subscribe([this, menu](auto) { Open(menu); });
    subscriptions << ObserveBadge(menu).Subscribe([block = engine::Weak(subMenu), shortcut](bool isOn) {
      if (block) block->SetShowBadge(shortcut, isOn);
    });
  }
}

void RorizView::SetResponse(const proto::FieldTopResponse& response) {
  visitorReturn = std::make_shared<proto::RorizVisitorReturn>(KnownReturns(response.roriz_visitor_return()));
  closenessAfterReturns =
      RorizCharaBookRepository(app::StoredContext::Instance()).CreateClosenessListForThanksRewardDialog(*visitorReturn);
  goodList->SetLastReceiveGoodTime(response.last_roriz_received_good_at());
  UpdateBadges();
}

void RorizView::SetRoomMode(bool value) {
  isRoomMode = value;
  ShowMode();
}

void RorizView::ShowMode() {
  const bool isDefault = GetViewMode() == ViewMode::Default;
  roomButtons->SetActive(isDefault && isRoomMode);
  if (room) room->SetShowControls(isDefault);
}

void RorizView::UpdateBadges() {
  const auto& stored = app::StoredContext::Instance();
  const bool hasMilestone = RorizCompleteRewardRepository(stored).IsReceiveReward();
  const bool hasBook = hasMilestone || RorizCharaBookRepository(stored).IsHaveUpdate();
  const bool hasThanks = visitorReturn && !visitorReturn->receive_reward_list().empty() && !isOpenThanksDialog;
  const bool hasOffer = RorizShopAdvertisementBadge::IsShow();
  badges[static_cast<size_t>(RorizMenu::CompleteReward)] = hasMilestone;
  badges[static_cast<size_t>(RorizMenu::CharaBook)] = hasBook;
  badges[static_cast<size_t>(RorizMenu::Thanks)] = hasThanks;
  badges[static_cast<size_t>(RorizMenu::Shop)] = hasOffer;
  shopBadge->Object().SetActive(hasOffer);
  anyBadge = hasBook || hasThanks || hasOffer;
}

engine::Task<> RorizView::RunMenu(RorizMenu menu) {
  switch (menu) {
    case RorizMenu::CharaBook:
      return OpenCharaBook();
    case RorizMenu::CompleteReward:
      return OpenCompleteRewards();
    case RorizMenu::Thanks:
      if (!visitorReturn) break;
      isOpenThanksDialog = true;
      UpdateBadges();
      return OpenThanksList(visitorReturn, closenessAfterReturns);
    case RorizMenu::Likes:
      return OpenGoodList(goodList);
    case RorizMenu::Shop:
      return OpenRorizShop(false);
    case RorizMenu::Camera:
      return HideUntilTap();
    case RorizMenu::RandomVisit:
      VisitRoom(0);
  }
  return engine::Finished();
}

engine::Task<> RorizView::OpenThanksDialogForFirstDisplayProcedure() {
  if (visitorReturn && !visitorReturn->receive_reward_list().empty())
    co_await OpenThanksList(visitorReturn, closenessAfterReturns);
}

engine::Task<> RorizView::OpenSetApItemConfirmDialog() {
  const auto& stored = app::StoredContext::Instance();
  if (ApStateOf(stored) != ApState::UsedUp) co_return;
  if (!co_await ui::Confirm(app::Term("Field/LessAPItemConfirm"))) co_return;
  const RorizItemRepository items(stored);
  if (!items.IsHaveLight()) co_await OpenRorizShop(/*isForceShowAds=*/true);  // it has lights in the same tab
  if (items.IsHaveLight()) co_await ChooseApItem(isTutorial);
}

void RorizView::SetupViewMode(ViewMode mode) {
  if (mode == ViewMode::Advertisement) Run(OpenRorizShop(true));
  if (mode == ViewMode::InteriorSetting || mode == ViewMode::SummonItemSetting) settingModeAsked.OnNext(mode);
}

engine::Task<> RorizView::TryInteriorSetting() {
  const auto event = master::AprilFoolMaster::FindInSession();
  if (!event) co_return SetupViewMode(ViewMode::InteriorSetting);
  const auto end = app::AppDateTime::TryParseDateTime(event->close_date());
  co_await ui::Inform(app::Term("Field/InteriorSettingButtonLockByAprilFool",
                                end ? engine::Format("{0:yyyy-MM-dd HH:mm:ss}", *end) : ""));
}

engine::Task<> RorizView::RunSettingMode(ViewMode mode) {
  viewMode = ViewMode::UIInvisible;
  co_await room->Stage().camera->SetMode(mode);
  if (!room) co_return;
  viewMode = mode;
  const bool hasPlacedSummonItem = co_await placement->RunAsync(*room, mode, isTutorial);
  if (!room) co_return;
  co_await room->Stage().camera->SetMode(ViewMode::Default);
  viewMode = ViewMode::Default;
  if (hasPlacedSummonItem) Run(OpenSetApItemConfirmDialog());
}

engine::Task<> RorizView::HideUntilTap() {
  const rx::Guard quiet = ui::GeneralMarquee::Instance().Suspend();
  SetShowRorizUI(false);
  screenTap->SetEnable(true);
  co_await engine::FirstOf(screenTap->ObserveTap());
  screenTap->SetEnable(false);
  SetShowRorizUI(true);
}

}  // namespace home
