#include "features/common/header/status/portal_buttons.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/stored_data/player_queries.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "master/master_util.h"
#include "pmaster/gvg.pb.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/sounds/in_build_se.h"
#include "ui/tweens/tween_invoker_for_window.h"
#include "ui/web/web_view_request.h"

namespace common {
namespace {

constexpr double kContestPollSeconds = 0.5;

// Leads players without a guild to those that they can join.
engine::Task<> JumpToContest() {
  if (app::IsInGuild(app::StoredContext::Instance())) co_return scene::Transition::Jump("gve_top");
  if (co_await ui::Confirm(app::Term("GvE/GvETopJumpErrorNotJoinGuild"), app::Term("Guild/OfficeSearch")))
    scene::Transition::Jump("guild_search");
}

app::LocalizedFormatString StatusText(guild::GvEStatus status, bool hasRoundsLeft) {
  if (status == guild::GvEStatus::Entry) return app::Term("GvE/EntryOpen");
  return hasRoundsLeft ? app::Term("GvE/GveInPeriodLabel") : app::Term("GvE/GveEndPeriodLabel");
}

std::string AddressOf(std::string_view constant) {
  return master::MasterUtil::TryGetConstantValue<std::string>(constant).value_or("");
}

}  // namespace

GvEPortalButtonView::GvEPortalButtonView() = default;
GvEPortalButtonView::~GvEPortalButtonView() = default;

void GvEPortalButtonView::Created() {
  RunOn(button->ObserveClick(), &JumpToContest);
  subscriptions << rx::Timer(0, kContestPollSeconds).Subscribe([this](auto) { UpdateView(); });
}

void GvEPortalButtonView::UpdateView() {
  schedule.Update();
  const bool isOpen = schedule.Status() != guild::GvEStatus::None && !ContentLock::IsLock(ContentType::Guild);
  Object().SetActive(isOpen);
  if (!isOpen) return;

  const bool hasRoundsLeft = schedule.GetRound() <= int(schedule.GetMaster()->total_round());
  openEffect->SetActive(hasRoundsLeft);
  openStatus->SetText(StatusText(schedule.Status(), hasRoundsLeft));
}

BroadcastingButton::BroadcastingButton() = default;
BroadcastingButton::~BroadcastingButton() = default;

void BroadcastingButton::Created() {
  const std::string broadcastUrl = AddressOf("live_stream_broadcast_url");
  const std::string watchUrl = AddressOf("live_stream_watch_url");
  if (broadcastUrl.empty() || watchUrl.empty()) return Object().SetActive(false);

  RunOn(button->ObserveClick(), [this] { return ToggleMenu(); });
  RunOn(broadcastButton->ObserveClick(), [this, broadcastUrl] { return HandOver(broadcastUrl); });
  RunOn(watchButton->ObserveClick(), [this, watchUrl] { return HandOver(watchUrl); });
}

engine::Task<> BroadcastingButton::ToggleMenu() {
  const bool opens = !subMenu->Object().IsActive();
  ui::Play(opens ? ui::InBuildSe::SubMenuOpen : ui::InBuildSe::SubMenuClose);
  if (opens) subMenu->Object().SetActive(true);
  co_await (opens ? subMenu->PlayAnimationForEnter() : subMenu->PlayAnimationForExit());
  subMenu->Object().SetActive(opens);
}

engine::Task<> BroadcastingButton::HandOver(std::string url) {
  ui::Play(ui::InBuildSe::Ok);
  const auto lock = app::LockInput();
  co_await engine::Seconds(transitionDelayTime);
  ui::WebViewRequest::Open(url);
}

}  // namespace common
