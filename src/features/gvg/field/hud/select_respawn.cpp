#include "features/gvg/field/hud/select_respawn.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "engine/rx/time.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "master/master_util.h"

namespace gvg {
namespace {

using app::Term;

bool IsAway(const Player& player) {
  return player.state == ePlayerState::Dead || player.state == ePlayerState::Leave || player.exitPenaltySec > 0;
}

}  // namespace

void SelectRespawn::Initialize(PlayerController& own) {
  figure = own;
  subscriptions << rx::EveryFrame(engine::Phase::Update).Subscribe([this](auto) { Follow(); });
  subscriptions << WebuSocketManager::Instance().On<from_server::Respawn>().Subscribe([this](const auto& respawn) {
    if (!WarSgl::Instance().IsMe(respawn.playerNo)) return;
    const bool isPenalty = respawn.type == eRespawnType::Penalty;
    if (isPenalty) {
      const int seconds = master::MasterUtil::GetConstantValue<int32_t>("gvg_transition_penalty");
      WarSgl::Instance().GetPlayer()->exitPenaltySec = seconds * kFrameRate;
    }
    isOut = isPenalty;
    figure->SetCurrentPos();
  });
  for (size_t i = 0; i < placeButtons.size(); ++i)
    subscriptions << placeButtons[i]->ObserveClick().Subscribe([this, i](auto) { Choose(i); });
}

void SelectRespawn::Follow() {
  const auto player = WarSgl::Instance().GetPlayer();
  if (!player) return;
  isOut = isOut || IsAway(*player);
  const bool isStunned = !isOut && player->stunPenaltySec > 0;
  panel->SetActive(isOut || isStunned);
  if (!isOut && !isStunned) return;

  const bool isDead = player->deathPenaltySec > 0;
  const int frames = isStunned ? player->stunPenaltySec : player->deathPenaltySec + player->exitPenaltySec;
  reason->SetText(isStunned ? Term("Gvg/Stunned") : isDead ? Term("Gvg/Defeated") : Term("Gvg/Returning"));
  remaining->SetText(std::to_string((frames + kFrameRate - 1) / kFrameRate));
  places->SetActive(isDead);
  if (isOut) ShowPlaces(*WarSgl::Instance().GetWar(), player->team);
  if (isOut && frames == 0) SendRespawn(*player);
}

// The castles of the own side, besides the sanctuary.
void SelectRespawn::ShowPlaces(const War& war, eTeam team) {
  returnFacilityIds.assign(1, 0);
  for (const auto& [id, facility] : war.facilities) {
    if (facility->occupiedTeam != team) continue;
    if (facility->mapObjType == eMapObjType::Sanctuary) returnFacilityIds[0] = id;
    if (facility->mapObjType == eMapObjType::Castle) returnFacilityIds.push_back(id);
  }
  if (std::ranges::count(returnFacilityIds, returnFacilityId) == 0) returnFacilityId = returnFacilityIds[0];
  for (size_t i = 0; i < placeButtons.size(); ++i) {
    const bool isThere = i < returnFacilityIds.size();
    placeButtons[i]->Object().SetActive(isThere);
    placeNames[i]->SetText(i == 0 ? Term("Gvg/Respawn") : Term("Gvg/CastleNumber", static_cast<int>(i)));
    placeButtons[i]->SetInteractable(isThere && returnFacilityIds[i] != returnFacilityId);
  }
}

// The player sees where that is.
void SelectRespawn::Choose(size_t index) {
  returnFacilityId = returnFacilityIds.at(index);
  const auto& facility = WarSgl::Instance().GetWar()->GetFacility(returnFacilityId);
  figure->Object().Transform().SetPosition(MapUtil::GetPositionFromCell(facility->cellId));
}

// Asked again every second: the server's clock may be behind.
void SelectRespawn::SendRespawn(const Player& player) {
  const double now = engine::FrameLoop::Current().Time().game;
  if (now < nextRequest) return;
  nextRequest = now + 1;
  const bool wasDefeated = player.state == ePlayerState::Dead;
  WebuSocketManager::Instance().Send(
      to_server::Respawn{returnFacilityId, wasDefeated ? eRespawnType::Revive : eRespawnType::None});
}

}  // namespace gvg
