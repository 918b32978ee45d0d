#include "features/gvg/field/player_move.h"

#include "audio/sound.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {
namespace {

constexpr int kWalkSe = 10477, kWalkStopSe = 10478, kDashSe = 10648, kDashEndSe = 10649;

}  // namespace

void PlayerMove::Initialize(WarManager& orders, const PlayerController& figure) {
  manager = orders;
  player = figure.GetPlayer();
  subscriptions << figure.ObserveMoveStart().Subscribe([this](auto) { MoveStart(); });
  subscriptions << figure.ObserveStopped().Subscribe([this](auto) { StopAction(); });
  subscriptions << WebuSocketManager::Instance().On<from_server::Dash>().Subscribe([this](const auto& dash) {
    if (dash.playerNo != player->playerNo) return;
    isDashEnding = false;
    if (!player->isStopped) PlaySteps();
  });
  // The model stands still after the war, so the player never arrives.
  subscriptions << WebuSocketManager::Instance().On<from_server::WarEnd>().Subscribe(
      [this](const auto&) { steps.Stop(); });
  player->dashEndAction = [this](bool) { EndDash(); };
}

void PlayerMove::Destroyed() {
  if (player) player->dashEndAction = {};
  steps.Stop();
}

bool PlayerMove::OnTap(const glm::vec3& point) {
  auto& routes = manager->Astar();
  const Cell start = MapUtil::GetCellFromPosition(MapUtil::PosToVector3(player->nowPos));
  std::optional<Cell> target = MapUtil::GetCellFromPosition(point);
  if (!MapUtil::IsInField(*target)) return false;
  if (routes.IsWall(*target)) target = routes.FindOpenCellNear(*target);
  if (!target) return false;

  const auto turns = routes.GetPathCells(start, *target);
  if (!turns) {
    if (WarSgl::Instance().GetWar()->state == eWarState::WaitingForStart)
      WarSgl::Instance().EnqueueMessage(WarSgl::Message::DisableGetOut);
    return false;
  }
  const auto centre = [](Cell cell) { return MapUtil::GetPositionFromCell(MapUtil::GetCellIdFromIndex(cell)); };
  tapped.clear();
  for (const Cell turn : *turns) tapped.push_back(centre(turn));
  tapped.push_back(centre(*target));
  manager->SetTapIcon(tapped.back());
  dequeueLock = true;
  SendNext();
  return true;
}

void PlayerMove::SendNext() {
  manager->SendPosition(tapped.front());
  tapped.pop_front();
}

void PlayerMove::MoveStart() {
  dequeueLock = false;
  PlaySteps();
}

void PlayerMove::StopAction() {
  StopSteps(kWalkStopSe);
  if (!tapped.empty()) {
    if (!dequeueLock) SendNext();
    return;
  }
  manager->HideTapIcon();
  if (player->isDash) EndDash();
}

// The model calls this in every step until the server has answered, so the request is sent only once.
void PlayerMove::EndDash() {
  if (std::exchange(isDashEnding, true)) return;
  WebuSocketManager::Instance().Send(to_server::Dash{false});
  StopSteps(kDashEndSe);
}

// The stick starts a new walk with each direction, so a sound that already plays continues.
void PlayerMove::PlaySteps() {
  const int cue = player->isDash ? kDashSe : kWalkSe;
  if (stepsCue == cue || (cue == kWalkSe && !isAudible)) return;
  steps.Stop();
  steps = audio::Sound::Instance().PlaySE(cue);
  stepsCue = cue;
}

// `cue` is the sound that ends the steps.
void PlayerMove::StopSteps(int cue) {
  steps.Stop();
  stepsCue = 0;
  audio::Sound::Instance().PlaySE(cue);
}

}  // namespace gvg
