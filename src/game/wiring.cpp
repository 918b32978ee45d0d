#include "game/wiring.h"

#include "app/advertising/ads.h"
#include "app/cloud/cloud_service_listener.h"
#include "assets/downloads/downloads.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"
#include "features/battle/register.h"
#include "features/character/register.h"
#include "features/common/register.h"
#include "features/dungeons/register.h"
#include "features/economy/register.h"
#include "features/goals/missions/mission_notices.h"
#include "features/goals/register.h"
#include "features/guild/hall/requests/membership.h"
#include "features/guild/register.h"
#include "features/gvg/register.h"
#include "features/home/register.h"
#include "features/items/register.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/register.h"
#include "features/story/register.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "net/api/battle_api.h"
#include "net/auth/multiplay_settings.h"
#include "net/auth/player_login.h"
#include "net/chat/realtime_context.h"
#include "pmaster/area.pb.h"
#include "pmaster/stage.pb.h"
#include "realtime/grpc/notify.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/room_operations.h"
#include "scene/links/transition_util.h"
#include "scene/navigation/router.h"
#include "scene/navigation/scene_helper.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"
#include "scene/window/window.h"
#include "ui/alerts/error_alerts.h"
#include "ui/alerts/quit_dialog.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/indicators/connect_sign.h"
#include "ui/indicators/loading_progress.h"
#include "ui/input_lock/interactable_masks.h"
#include "ui/layout_components.h"
#include "ui/marquee/ticker_news.h"
#include "ui/messages/general_message.h"
#include "ui/messages/notify_listener.h"
#include "ui/sounds/control_sounds.h"
#include "ui/web/web_view_request.h"

namespace game {
namespace {

using engine::Task;
using realtime::MultiplayManager;

// ---- servers

// Leaves the room so that the player can come back to it, and disconnects.
Task<> LeaveRealtime() {
  MultiplayManager::StopHandleApplicationError();
  if (MultiplayManager::InParty()) co_await realtime::RoomLeave::Leave(true);
  co_await MultiplayManager::Disconnect();
}

bool IsAtHomeOrBeyond() {
  if (!scene::Window::Exists() || scene::Window::Instance().IsMasked()) return false;
  const auto& way = scene::Router::Instance().Histories();
  return !way.empty() && way.front()->name == "field_normal" && !scene::SceneHelper::IsForcedTransitionRestricted();
}

// Follows the link of a push message, which may be opened at any time, once the player is logged in and free to leave
// the screen.
Task<> FollowLink(std::string link) {
  co_await engine::Until(IsAtHomeOrBeyond);
  scene::TransitionUtil::JumpFromLinkFormat(link, true);
}

// Subscriptions for the whole life of the process.
void ConnectOutsideServices() {
  app::CloudServiceListener::Instance()
      .ObserveTransition()
      .Subscribe([](const std::string& link) { FollowLink(link).Forget(); })
      .Forget();
  app::Ads().Start();
}

// Reports a player's progress in the story to the advertising service.
void TrackStory(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  const auto quest = stage ? master::Find<pmaster::Quest>(stage->quest_id()) : nullptr;
  const auto episode = quest ? master::Find<pmaster::Episode>(quest->episode_id()) : nullptr;
  if (episode) app::Ads().TrackClearStoryIfNeeded(stageId, episode->chapter_id());
}

// Connects to the party and notification services, and handles notices until the connection ends.
Task<> ConnectParty() {
  auto& services = social::party::GrpcManager::Instance();
  co_await services.InitializeGrpc();
  const auto notices = services.Notify().NotifyAsObservable();
  notices.Subscribe([](const realtime::Notify::Event& event) { ui::NotifyListener::Instance().OnNext(*event); })
      .Forget();
  ui::ShowTickerNews(notices).Forget();
  guild::Membership::Instance();  // follows the player's guild from now on
}

void WireServers() {
  net::ErrorDialogs::Use(std::make_shared<ui::ErrorAlerts>());
  auto& login = net::LoginServices::Instance();
  login.maxRealtimePlayers = [] {
    return master::MasterUtil::TryGetConstantValue<int32_t>("multiplay_max_ccu_reached").value_or(0);
  };
  login.connectParty = ConnectParty;

  const auto settings = net::MultiplaySettings(std::make_shared<ui::MultiplayAlerts>());
  engine::FrameLoop::Current().Keep(std::make_shared<realtime::RealtimeClient>(settings));
  const auto watches = std::make_shared<rx::CompositeDisposable>();
  *watches << net::BattleApi::ObserveStageCleared().Subscribe(TrackStory)
           << scene::SoftReset::ObserveSoftReset().Subscribe([](auto) {
                if (net::RealtimeContext::Exists()) net::RealtimeContext::Instance().StopReconnecting();
              });
  engine::FrameLoop::Current().Keep(watches);
}

// ---- elements above all screens

// Gives new buttons their locks and sounds. The frame loop owns the subscriptions, since the stream of new components
// lives as long as the process.
void EquipButtons() {
  const auto equipping = std::make_shared<rx::CompositeDisposable>();
  *equipping << ui::LockNewButtons() << ui::SoundNewButtons();
  engine::FrameLoop::Current().Keep(equipping);
}

void ShowProgress() {
  const ui::LoadingFigures figures{
      .requests = [] { return int(assets::AsyncLoadingManager::Instance().GetRequestListAddDLIndicatorCount()); },
      .requestProgress = [] { return assets::AsyncLoadingManager::Instance().GetCurrentRequestProgress(); },
      .downloadProgress = [] { return assets::Downloads::Instance().GetCurrentDownloadProgress(); },
      .downloadedCount = [] { return assets::Downloads::Instance().GetDownloadedCount(); }};
  ui::LoadingProgress::Instance().Setup(figures);
  ui::GeneralLoadingProgress::Instance().Setup(figures);
  ui::ConnectSign::Instance().Setup();
}

}  // namespace

void RegisterAreas() {
  battle::Register();
  character::Register();
  common::Register();
  dungeons::Register();
  economy::Register();
  goals::Register();
  guild::Register();
  gvg::Register();
  home::Register();
  items::Register();
  social::Register();
  story::Register();
}

void WireModules() {
  ConnectOutsideServices();
  ui::RegisterLayoutComponents();
  EquipButtons();
  WireServers();

  auto& others = scene::Surroundings::Instance();
  others.handleRealtimeErrors = MultiplayManager::StartHandleApplicationError;
  others.leaveRealtime = LeaveRealtime;
  others.registerMessages = [] {
    ShowProgress();
    ui::GeneralMessage::Instance().RegisterNotify(goals::CompleteMissionNotify);
  };
  others.openQuitDialog = [] { return ui::Owned(ui::QuitConfirmationDialog()); };
  others.openNotice = [](const std::string& id) {
    ui::WebViewRequest::Show(id.empty() ? ui::WebViewUrls::NoticeNewsTop() : ui::WebViewUrls::GetNoticeDetail(id));
  };

  RegisterAreas();
}

}  // namespace game
