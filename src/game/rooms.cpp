#include "game/rooms.h"

#include "assets/downloads/downloads.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "engine/task/waits.h"
#include "net/auth/player_login.h"
#include "net/realtime/multiplay_settings.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/realtime_client.h"
#include "scene/surroundings.h"
#include "social/party/grpc_manager.h"
#include "ui/alerts/error_alerts.h"
#include "ui/alerts/quit_dialog.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/indicators/connect_sign.h"
#include "ui/indicators/loading_progress.h"
#include "ui/layout_components.h"
#include "ui/loading/loading_root_behaviour.h"
#include "ui/messages/general_message.h"
#include "ui/title/title_root_behaviour.h"

namespace game {
namespace {

using engine::Task;

Task<> LeaveRealtime() {
  realtime::MultiplayManager::StopHandleApplicationError();
  co_await engine::EndOf(realtime::MultiplayManager::Disconnect());
}

// ---- what lies over every screen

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

void JoinRooms() {
  ui::RegisterLayoutComponents();
  net::ErrorDialogs::Use(std::make_shared<ui::ErrorAlerts>());
  const auto settings = net::MultiplaySettings(std::make_shared<ui::MultiplayAlerts>());
  engine::FrameLoop::Current().Keep(std::make_shared<realtime::RealtimeClient>(settings));
  net::LoginServices::Current().connectParty = [] { return social::party::GrpcManager::Instance().InitializeGrpc(); };

  auto& others = scene::ClientSurroundings();
  others.handleRealtimeErrors = realtime::MultiplayManager::StartHandleApplicationError;
  others.leaveRealtime = LeaveRealtime;
  others.registerMessages = [] {
    ShowProgress();
    ui::GeneralMessage::Instance().RegisterNotify({});
  };
  others.openQuitDialog = [] { return ui::Owned(ui::QuitConfirmationDialog()); };

  engine::Scenes::Register("title", [] { engine::Build<ui::TitleRootBehaviour>(); });
  engine::Scenes::Register("loading", [] { engine::Build<ui::LoadingRootBehaviour>(); });
}

}  // namespace game
