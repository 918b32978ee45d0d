/*
 * Brings the hub scene up and keeps its badges current. StartAsync requests the player's details,
 * starts the room with them, sets up the header, menus, banners, badges, missions and guild as
 * separately contained parts, and then leaves the rest to Arrive, which waits for a free screen
 * before it runs the arrival procedure. The parts share two objects: the scene's argument, which
 * remembers the menu mode, and the missions, from which the badges are counted. FollowMissions
 * creates the missions, so it has to run before FollowGuild and before any update of the mission
 * badges.
 */
#include "features/home/hub/field_root_behaviour.h"

#include "app/advertising/ads_context.h"
#include "app/clock/app_date_time.h"
#include "app/context/guild_context.h"
#include "app/stored_data/player_queries.h"
#include "engine/loop/callback_list.h"
#include "engine/task/contained.h"
#include "engine/task/waits.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/header/sub_menu_block_view.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/economy/passes/rules/advertisement.h"
#include "features/goals/achievements/achievement_notices.h"
#include "features/goals/missions/mission_list_dialog.h"
#include "features/goals/missions/requests/mission.h"
#include "features/home/housing/roriz_scene.h"
#include "features/home/hub/buttons/field_carousel_banner_view.h"
#include "features/home/hub/buttons/field_important_mission_view.h"
#include "features/home/hub/field_change_menu_view.h"
#include "features/home/hub/rules/hub_promotions.h"
#include "features/home/hub/rules/main_menu_badges_updater.h"
#include "features/social/titles/player_title_notices.h"
#include "net/api/battle_api.h"
#include "net/api/guild_api.h"
#include "net/cache_latest_api_result.h"
#include "proto/field.pb.h"
#include "proto/guild_contents.pb.h"
#include "scene/back_key_event.h"
#include "scene/tutorials/tutorial_context.h"
#include "scene/tutorials/tutorial_host_scene.h"
#include "scene/window/window.h"
#include "ui/sounds/in_build_music.h"

namespace home {
namespace {

using common::BadgePolling;
using common::ContentType;

bool IsTeaching(const scene::Scene& scene) {
  // The cast gives null for a scene that can't host a tutorial, and such a scene counts as not
  // teaching.
  const auto* const host = dynamic_cast<const scene::TutorialHostScene*>(&scene);
  return host && host->IsTeaching();
}

// Updates the guild's facilities, which raise the player's power. Other members may have built since the last reply.
void KeepFacilities(const proto::FieldTopResponse& top) {
  // Without a guild, or before a facility list has been cached, there is nothing to update.
  auto& facilities = net::CacheLatestApiResult<proto::GuildFacilityList>::Instance();
  if (top.guild_id() == 0 || !facilities.Value()) return;
  // Changes a copy and stores it as a new reply, so that holders of the cached one don't see it
  // change under them. Fields other than the facilities keep their cached values.
  const auto latest = std::make_shared<proto::GuildFacilityList>(*facilities.Value());
  *latest->mutable_facilities() = top.facility_list().list();
  facilities.Store(latest);
}

}  // namespace

FieldRootBehaviour::FieldRootBehaviour() = default;
FieldRootBehaviour::~FieldRootBehaviour() = default;

RorizScene& FieldRootBehaviour::Room() const { return *rorizScene; }
FieldChangeMenuView& FieldRootBehaviour::ChangeMenu() const { return *changeMenu; }

engine::Task<> FieldRootBehaviour::StartAsync(scene::Scene& scene) {
  battle::RepeatRun::End();
  scene.Subscriptions() << scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([&scene] { scene.Done(); });
  // Held until this coroutine ends, so that the back key can't leave the hub while it is still
  // being set up.
  const auto noBackKey = scene::BackKeyEvent::IgnoreClick();

  arg = scene.GetOrMakeArg<scene::FieldNormalArgs>();
  // The scene gets the same object that this class keeps, so what is written to it later, such as
  // the menu mode, is also seen through the scene.
  scene.SetArg(arg);
  ui::Play(ui::InBuildBgm::Hometown);
  const bool teachesRoom = scene::TutorialContext::TryGetRorizTutorial() != nullptr;
  if (!teachesRoom) scene.Run(app::AdsContext::Instance().PreloadRewardedAdOnNextFrame());

  const auto top = co_await net::FieldApi::RequestFiledPlayerDetailsAsync({.presentBoxRefresh = true, .isRoriz = true});
  // An error in the room is contained, and the menus still follow. They are set up only after the
  // room has started or failed.
  co_await engine::Contained([&] { return rorizScene->StartSceneAsync(top, teachesRoom); });

  // All errors lead back to the hub, so it must open even if one of these parts fails. Only the request above may fail
  // it.
  const std::function<void()> parts[] = {
      [&] { ConnectHeader(scene); },   [&] { ShowMenus(scene); },         [&] { ShowBanners(); },
      &MainMenuBadgesUpdater::Setup,   &goals::AchievementNotices::Setup, &social::PlayerTitleNotices::Setup,
      [&] { ShowServerBadges(*top); }, [&] { FollowMissions(*top); },     [&] { FollowGuild(*top); },
  };
  // The parts run in the order of the list. FollowGuild counts rewards in the object that
  // FollowMissions creates, so these two can't change places.
  for (const auto& part : parts) engine::RunContained(part);

  // The view mode and the survey apply only to this arrival.
  const auto viewMode = std::exchange(arg->viewMode, scene::FieldNormalArgs::View::Default);
  // Not awaited, so StartAsync ends, and the back key works again, without waiting for the arrival
  // procedure. Exchanging the values clears them in the shared argument, so a later start with the
  // same argument doesn't repeat them.
  scene.Run(Arrive(scene, {top, arg->uiMode, viewMode, std::exchange(arg->surveyId, 0)}));
}

void FieldRootBehaviour::ConnectHeader(scene::Scene& scene) {
  // The hub shows the room already, so the menu's entry for the room only changes the menus.
  const auto interceptor = [this](const std::function<void()>& proceed, ContentType::Enum type) {
    // Other entries, and the room while it is locked, take the header's usual way.
    if (type != ContentType::Hideout || common::ContentLock::IsLock(type)) return proceed();
    changeMenu->Header().CloseMainMenuImmediately();
    // In any other mode, choosing the room only closes the main menu.
    if (changeMenu->GetMode() == FieldChangeMenuView::Mode::Home) changeMenu->ChangeMenu();
  };
  common::HeaderMenuPresenter::Connect(
      scene, changeMenu->Header(),
      {.type = ContentType::Home, .interceptor = interceptor, .subMenu = &changeMenu->SubMenu()});
}

// Restores the menus from the argument and writes later changes back to it. The saved mode is set
// before the subscription starts, so a change during the setup can't overwrite it.
void FieldRootBehaviour::ShowMenus(scene::Scene& scene) {
  changeMenu->Setup(*rorizScene);
  changeMenu->SetMode(arg->uiMode);
  scene.Subscriptions() << changeMenu->ObserveModeChange().Subscribe([this](auto mode) { arg->uiMode = mode; });
  // The flag is cleared as it is read, so the main menu opens by itself only once.
  if (std::exchange(arg->mainMenuOpenFlag, false)) changeMenu->Header().OpenMainMenuImmediately();
}

void FieldRootBehaviour::ShowBanners() const {
  // Needs a stored player record, because the result of Get is dereferenced unchecked.
  const bool isFirstPlayOver = app::IsTutorialDone(*app::StoredContext::Instance().Get<puser::Player>());
  changeMenu->Banners().Setup(FindOpenBanners(app::AppDateTime::Now()), isFirstPlayOver);
}

void FieldRootBehaviour::ShowServerBadges(const proto::FieldTopResponse& top) const {
  auto& polling = BadgePolling::Instance();
  // Only the value 1 turns the friend badge on, whereas the present box passes its count on as the
  // state: 12 presents give 12.
  polling.SetState(ContentType::Friend, top.friend_badge() == 1 ? 1 : 0);
  polling.SetState(ContentType::PresentBox, int(top.present_box_count()));
  changeMenu->SubMenu().SetDirectMessage(top.direct_message_count() != 0, top.direct_message_badge() != 0);
}

void FieldRootBehaviour::FollowMissions(const proto::FieldTopResponse& top) {
  missions = std::make_shared<goals::Mission>();
  missions->Guild().Take(top);
  RunOn(changeMenu->ImportantMission().ObserveClick(), [this] { return OpenMissionDialog(); });
  // StartWith adds one value at the front, so the badges show at once and then again after each
  // change of the stored data or of the advertisement badge.
  const auto changes = app::StoredContext::Instance()
                           .ObserveStoredDataDelta()
                           .AsUnit()
                           .Merge(economy::Advertisement::ObserveBadgeShowed())
                           .StartWith({});
  subscriptions << changes.Subscribe([this](auto) { ShowMissionBadges(); });
}

void FieldRootBehaviour::FollowGuild(const proto::FieldTopResponse& top) {
  const int rewards = missions->CountUnreceived(goals::MissionType::GuildPersonal) +
                      missions->CountUnreceived(goals::MissionType::GuildShared);
  // The condition covers both parts before the choice: a guild badge of 0 with two unreceived
  // rewards still gives 1.
  BadgePolling::Instance().SetState(ContentType::Guild, top.guild_badge() == 1 || rewards > 0 ? 1 : 0);
  KeepFacilities(top);
  // Update the guild's details, because MainMenuBadgesUpdater continues with the latest reply.
  if (top.guild_id() != 0) net::GuildApi::DetailAsync().InBackground().Forget();
  // The first id is skipped, because FollowMissions has already taken the guild's part from the
  // response.
  RunOn(app::GuildContext::ObserveOwnId().Skip(1), [this] { return ReloadGuildMissions(); });
}

// Shows the badges once right after the reset, so that rewards of the previous guild don't count
// while the lists load, and again with the new lists. If the loading throws, the counts stay
// without guild missions for now.
engine::Task<> FieldRootBehaviour::ReloadGuildMissions() {
  missions->Guild().Reset();
  ShowMissionBadges();
  co_await missions->LoadGuildListsAsync(/*isQuiet=*/true);
  ShowMissionBadges();
}

void FieldRootBehaviour::ShowMissionBadges() const {
  BadgePolling::Instance().SetState(ContentType::Mission, missions->BadgeState());
  BadgePolling::Instance().SetState(ContentType::SeasonPass, missions->IsUnreceivedSeasonPass() ? 1 : 0);
  changeMenu->SubMenu().SetMissionBadge(missions->CountAllUnreceived());
  changeMenu->ImportantMission().SetMission(*missions);
}

// The dialog works on the same mission object, so what is received there is already counted when
// the badges update. The hub may be gone by the time the dialog closes, hence the check.
engine::Task<> FieldRootBehaviour::OpenMissionDialog() {
  co_await goals::MissionListDialog::Open({.type = goals::MissionType::Important}, missions);
  if (!IsDestroyed()) ShowMissionBadges();
}

engine::Task<> FieldRootBehaviour::Arrive(scene::Scene& scene, FirstDisplayProcedure::Arrival arrival) {
  co_await engine::NextFrame();
  // Both conditions must hold in the same check, so a tutorial that starts while the window is
  // still masked delays the arrival too.
  co_await engine::Until([&scene] { return !scene::Window::Instance().IsMasked() && !IsTeaching(scene); });
  try {
    // The arrival is a parameter by value and lives in this coroutine, so the lambda may refer to
    // it across the wait.
    co_await engine::Contained([&] { return FirstDisplayProcedure::Run(*this, std::move(arrival)); });
  } catch (const engine::Cancelled&) {
    // A request was refused. The player has seen the message and stays here.
  }
  // The procedure may have led to another scene. If it only failed or was cancelled, the guide and
  // the carousel still start.
  if (IsDestroyed()) co_return;
  changeMenu->ImportantMission().SetGuide();
  changeMenu->Banners().SetAutoSettingCarousel(true);
}

}  // namespace home
