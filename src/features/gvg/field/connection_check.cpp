/*
 * Watches the connection to the war server while the field is shown. Nothing is checked until
 * Begin has run; from then on Update asks ConnectionHealth for a verdict about once a second and
 * shows the warning icon while it is Slow. A lost connection leads to GiveUp, which ends the watch
 * and offers a restart.
 */
#include "features/gvg/field/connection_check.h"

#include "engine/device/app_life.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace gvg {
namespace {

constexpr double kConnectionCheckFrequency = 1;

// After the war no connection is needed, and refused players have already seen the reason.
bool NeedsConnection() {
  const auto& war = WarSgl::Instance().GetWar();
  return war && war->state != eWarState::WarIsOver && !WebuSocketManager::Instance().IsRefused();
}

}  // namespace

void ConnectionCheck::Begin() {
  connectionErrorIcon->SetActive(false);
  nextCheck = engine::FrameLoop::Current().Time().unscaled + kConnectionCheckFrequency;
  isWatching = true;
  subscriptions << engine::AppServices().life.ObservePause().Subscribe([this](bool isPaused) {
    engine::LogInfo(isPaused ? "[Suspend]" : "[Resume]");
    // After a pause, a closed socket counts as lost at once, without waiting for the next check.
    if (!isPaused && isWatching && NeedsConnection() && WebuSocketManager::Instance().IsDisconnected()) GiveUp();
  });
}

void ConnectionCheck::Update() {
  const double now = engine::FrameLoop::Current().Time().unscaled;
  if (!isWatching || now < nextCheck || !NeedsConnection()) return;
  // Counting from now means that a long frame causes one check and not several: if a check due at
  // 10 runs at 13.2, the next is due at 14.2.
  nextCheck = now + kConnectionCheckFrequency;

  const auto& server = WebuSocketManager::Instance();
  const auto verdict = health.Check(server.Socket().RttCnt(), server.Socket().Rtt(), server.IsDisconnected());
  connectionErrorIcon->SetActive(verdict == ConnectionHealth::Verdict::Slow);
  if (verdict == ConnectionHealth::Verdict::Lost) GiveUp();
}

void ConnectionCheck::GiveUp() {
  // With the flag cleared, neither Update nor the resume handler can get here again and open a
  // second dialog.
  isWatching = false;
  WebuSocketManager::Instance().Close();
  ui::OpenOk(app::Term("Gvg/GvGFailedToEntry"), app::Term("ErrorBackToAuth"), scene::SoftReset::Exec);
}

}  // namespace gvg
