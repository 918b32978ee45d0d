#include "features/gvg/field/hud/count_down_timer.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "audio/sound.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {
namespace {

constexpr int kCountDownSe = 10471, kStartSe = 10488;
constexpr int kLastSeconds = 10;

}  // namespace

void CountDownTimer::Initialize() {
  subscriptions << WebuSocketManager::Instance().On<from_server::WarStart>().Subscribe(
      [this](const auto&) { ShowBanner(app::Term("Gvg/WarBegins"), kStartSe); });
}

void CountDownTimer::ShowBanner(const std::string& text, int cue) {
  gvgStart->SetText(text);
  bannerShownAt = engine::FrameLoop::Current().Time().game;
  audio::Sound::Instance().PlaySE(cue);
}

void CountDownTimer::Update() {
  constexpr double kBannerSeconds = 1.5, kGrowSeconds = 0.15;
  const double shownFor = engine::FrameLoop::Current().Time().game - bannerShownAt;
  gvgStart->Object().SetActive(bannerShownAt >= 0 && shownFor < kBannerSeconds);
  gvgStart->Object().Transform().SetLocalScale(glm::vec3(static_cast<float>(std::min(1.0, shownFor / kGrowSeconds))));

  const auto& war = WarSgl::Instance().GetWar();
  const bool isWaiting = war && war->state == eWarState::WaitingForStart;
  waiting->SetActive(isWaiting);
  if (!isWaiting) return;
  // `remainSec` includes the waiting time before the start.
  const int seconds = std::max(0, war->remainSec - war->gvgTimeLimitSec);
  if (std::exchange(shownSeconds, seconds) == seconds) return;
  timerTxt->SetText(engine::Format("{0:00} : {1:00}", seconds / 60, seconds % 60));
  if (seconds > 0 && seconds <= kLastSeconds) ShowBanner(std::to_string(seconds), kCountDownSe);
}

}  // namespace gvg
