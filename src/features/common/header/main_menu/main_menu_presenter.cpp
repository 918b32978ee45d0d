#include "features/common/header/main_menu/main_menu_presenter.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "features/common/feature_dialogs.h"
#include "features/common/header/main_menu/main_menu_panel_view.h"
#include "features/common/header/main_menu/main_menu_view.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/header/sub_menu_block_view.h"
#include "features/common/unlocks/content_button_view.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_event.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/args/field_args.h"

namespace common {
namespace {

scene::SceneArgPtr ArgumentFor(ContentType::Enum type) {
  if (type != ContentType::Hideout) return nullptr;
  const auto room = std::make_shared<scene::FieldNormalArgs>();
  room->uiMode = scene::FieldNormalArgs::Mode::Roriz;
  return room;
}

void OnClickMainMenu(MainMenuView& view, ContentType::Enum type) {
  if (!ContentTransition::Jump(type, ArgumentFor(type))) return;
  const auto& dialogs = FeatureDialogs::Instance();
  switch (type) {
    case ContentType::Chat:
      return view.Close();
    case ContentType::Profile:
      return view.Run(dialogs.openOwnProfile());
    case ContentType::AdvertisingPortal:
      return dialogs.openAdvertisingPortal();
    case ContentType::LoginBonus:
      view.Close();
      return view.Run(dialogs.openLoginBonuses());
    default:
      return;
  }
}

}  // namespace

MainMenuPresenter::MainMenuPresenter(MainMenuView& view, ClickInterceptor interceptor, SubMenuBlockView* subMenu)
    : view(view), interceptor(std::move(interceptor)), subMenu(subMenu), contents(MainMenuPanelView::Contents()) {
  for (const auto type : contents) FollowBadge(type);
  subscriptions << view.ObservePanel().Subscribe([this](const auto& panel) {
    if (panel) Connect(*panel);
  });
}

void MainMenuPresenter::Connect(MainMenuPanelView& panel) {
  for (auto* const button : panel.Buttons()) {
    Offer(button->ObserveClicked());
    subscriptions
        << BadgePolling::Instance().ObserveState(button->Type()).Subscribe([entry = engine::Weak(button)](int state) {
             if (entry) entry->SetShowBadge(state != 0);
           });
  }
  FollowGuildEvent(panel);
}

void MainMenuPresenter::FollowGuildEvent(MainMenuPanelView& panel) {
  const auto dungeon = master::ContentsMaster::FindInPeriodByType(proto::ContentsType::GuildDungeon);
  if (!dungeon) return;
  const dungeons::DungeonEventContent events(dungeon->id());
  subscriptions << dungeons::DungeonClock::ClockObservable().Subscribe([panel = engine::Weak(&panel), events](auto) {
    const auto player = app::StoredContext::Instance().Get<puser::Player>();
    if (panel) panel->SetActiveGuildEventIcon(player && app::IsTutorialDone(*player) && events.IsInEventArea());
  });
}

void MainMenuPresenter::Offer(const rx::Observable<ContentType::Enum>& taps) {
  subscriptions << taps.Subscribe([this](ContentType::Enum type) {
    const auto proceed = [menu = engine::Weak(&view), type] {
      if (menu) OnClickMainMenu(*menu, type);
    };
    interceptor ? interceptor(proceed, type) : proceed();
  });
}

void MainMenuPresenter::FollowBadge(ContentType::Enum type) {
  subscriptions << BadgePolling::Instance().ObserveState(type).Subscribe([this, type](int state) {
    if (subMenu) subMenu->SetHomeBadge(type, ContentLock::IsLock(type) ? 0 : state);
    UpdateMenuBadge();
  });
}

void MainMenuPresenter::UpdateMenuBadge() const {
  view.SetShowBadge(std::ranges::any_of(contents, [](ContentType::Enum type) {
    return BadgePolling::Instance().GetBadgeState(type) != 0 && !ContentLock::IsLock(type);
  }));
}

}  // namespace common
