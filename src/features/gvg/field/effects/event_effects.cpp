/*
 * Turns events of the war into single effects and sounds on the field. Follow subscribes to each
 * event type and hands it to the matching OnReceive, which reads places from the event or the war
 * and plays through the effect controller of the map objects. The removal of facilities comes
 * through a callback of the war instead. Delayed effects are held in the same subscriptions as the
 * events.
 */
#include "features/gvg/field/effects/event_effects.h"

#include <algorithm>

#include "audio/sound.h"
#include "engine/rx/time.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/field/rules/sight.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {
namespace {

namespace f = from_server;

constexpr int kBuildSe = 10468, kShotSe = 10469, kImpactSe = 10470, kDestroySe = 10474;

const War& TheWar() { return *WarSgl::Instance().GetWar(); }
glm::vec3 PlaceOf(int playerNo) { return MapUtil::PosToVector3(TheWar().GetPlayer(playerNo)->nowPos); }

void PlayIfSeen(int cue, int cellId) {
  if (MapUtil::IsInCameraScreen(MapUtil::GetPositionFromCell(cellId))) audio::Sound::Instance().PlaySE(cue);
}

}  // namespace

// `objects` may already be destroyed when an event arrives.
template <class... Events>
void EventEffects::Follow() {
  const auto& server = WebuSocketManager::Instance();
  ((subscriptions << server.On<Events>().Subscribe([this](const Events& event) {
     // Overload resolution picks the handler. FacilityBattleStart, BeastBattleStart and BattleJoin
     // have no overload of their own and take the template, which needs a playerNo. RoomJoin has a
     // playerNo too, but its plain overload wins over the template.
     if (objects) OnReceive(event);
   })),
   ...);
}

EventEffects::EventEffects(const MapObjBuilder& objects) : objects(objects) {
  Follow<f::RoomJoin, f::Respawn, f::PopMonster, f::Construction, f::ArtilleryShoot>();
  Follow<f::PlayerBattleStart, f::FacilityBattleStart, f::BeastBattleStart, f::BattleJoin>();
  Follow<f::BattleCheer, f::BattleLeave, BattleInfoResult>();
  // The callback holds `this`, so the destructor has to clear it.
  WarSgl::Instance().GetWar()->onBeforeRemoveFacilities = [this](int id) { BeforeRemove(id); };
}

EventEffects::~EventEffects() {
  // The session or its war may already be gone by now, and then there is no callback left to
  // clear.
  if (WarSgl::Exists() && WarSgl::Instance().GetWar()) WarSgl::Instance().GetWar()->onBeforeRemoveFacilities = {};
}

// ---- players

// A player who rejoins already has a figure.
void EventEffects::OnReceive(const f::RoomJoin& join) {
  if (!objects->PlayerObj(join.playerNo)) Effects().PlayEffect(kGvGEffect01Id, 14, PlaceOf(join.playerNo));
}

void EventEffects::OnReceive(const f::Respawn& respawn) {
  Effects().PlayEffect(kGvGEffect01Id, 14, MapUtil::GetPositionFromCell(respawn.cellId));
}

void EventEffects::OnReceive(const f::BattleCheer& cheer) {
  Effects().PlayEffect(kGvGEffect02Id, 4, PlaceOf(cheer.playerNo));
  const auto battle = TheWar().FindBattle(cheer.battleId);
  // The cheering player's effect has been played by now; only the fighters' effects need the
  // battle.
  if (!battle) return;
  for (const auto& fighter : battle->inPlayers) {
    if (fighter->team == cheer.team)
      Effects().PlayEffect(kGvGEffect01Id, cheer.team == eTeam::Red ? 23 : 24, MapUtil::PosToVector3(fighter->nowPos));
  }
}

// ---- battles

void EventEffects::EnterBattle(int playerNo) { Effects().PlayEffect(kGvGEffect02Id, 5, PlaceOf(playerNo)); }

void EventEffects::OnReceive(const f::PlayerBattleStart& start) {
  EnterBattle(start.leader.playerNo);
  EnterBattle(start.enemy.playerNo);
}

void EventEffects::OnReceive(const f::BattleLeave& leave) {
  Effects().PlayEffect(kGvGEffect01Id, 15, PlaceOf(leave.playerNo));
}

void EventEffects::OnReceive(const BattleInfoResult& result) {
  // The battle must still be in the war here, since its fighters, facility and beast are read from
  // it.
  const Battle& battle = *TheWar().GetBattle(result.battleId);
  for (const auto& fighter : battle.inPlayers) {
    if (fighter->IsDead()) Effects().PlayEffect(kGvGEffect01Id, 2, MapUtil::PosToVector3(fighter->nowPos));
  }
  switch (result.outcome.result) {
    case eMapObjResult::Occupy:
      return ShowOccupied(*battle.facility);
    case eMapObjResult::ReviveFortress:
      return Effects().PlayEffect(kGvGEffect01Id, 5, *battle.facility);
    case eMapObjResult::KilledMonster:
      // Two effects mark the kill: one on the beast's cell, the other where the battle stands on
      // the field.
      Effects().PlayEffect(kGvGEffect02Id, 1, MapUtil::GetPositionFromCell(battle.beast->cellId));
      return Effects().PlayEffect(kGvGEffect02Id, 2, MapUtil::PosToVector3(battle.battleFieldPos));
    default:
      return;
  }
}

void EventEffects::ShowOccupied(const Facility& facility) {
  Effects().PlayEffect(kGvGEffect01Id, facility.occupiedTeam == eTeam::Red ? 1 : 2, facility);
  if (facility.occupiedTeam != WarSgl::Instance().GetPlayer()->team) return;
  // The facility can be removed within this second, so the timer keeps its id and looks it up
  // again instead of holding the reference.
  subscriptions << rx::Timer(1).Subscribe([this, id = facility.facilityId](auto) {
    if (!objects) return;
    const auto found = TheWar().facilities.find(id);
    if (found != TheWar().facilities.end()) Effects().PlayEffect(kGvGEffect01Id, 3, *found->second);
  });
}

// ---- the field

void EventEffects::OnReceive(const f::Construction& construction) {
  // Both sides hear the building if its cell is on the screen, but the effect is for the builder's
  // side alone.
  PlayIfSeen(kBuildSe, construction.cellId);
  if (construction.team == WarSgl::Instance().GetPlayer()->team)
    Effects().PlayEffect(kGvGEffect01Id, 3, *TheWar().GetFacility(construction.value));
}

// If the facility was lost in a battle, the battle's end plays the sound.
void EventEffects::BeforeRemove(int facilityId) {
  // This runs before the removal, so the facility can still be looked up for its place, type and
  // battles.
  const Facility& facility = *TheWar().GetFacility(facilityId);
  if (!objects || facility.mapObjType == eMapObjType::BrokenWall) return;
  // Without this check, the effect would reveal the loss of a facility that the fog hides from the
  // own side.
  if (!IsSeenBy(TheWar(), WarSgl::Instance().GetPlayer()->team, facility)) return;
  Effects().PlayEffect(kGvGEffect01Id, 6, facility);
  if (facility.battleIds.empty()) PlayIfSeen(kDestroySe, facility.cellId);
}

void EventEffects::OnReceive(const f::PopMonster& pop) {
  for (const auto& beast : pop.beasts)
    Effects().PlayEffect(kGvGEffect02Id, 1, MapUtil::GetPositionFromCell(beast.cellId));
}

void EventEffects::OnReceive(const f::ArtilleryShoot& shot) {
  constexpr double kFlightSeconds = 1.1;
  const auto found = TheWar().facilities.find(shot.facilityId);
  // A counter of 1 or more means that the shot is still to come, so an event with 2 shows nothing
  // and one with 0 shows the shot.
  if (shot.remainCounter >= 1 || found == TheWar().facilities.end()) return;
  const int cellId = found->second->cellId;
  Effects().PlayEffect(kGvGEffect01Id, 16, *found->second);
  for (const int id : shot.battleIds) {
    // A battle in the list may have ended already; it is skipped and the others still get their
    // effect.
    if (const auto battle = TheWar().FindBattle(id))
      Effects().PlayEffect(kGvGEffect01Id, 19, MapUtil::PosToVector3(battle->battleFieldPos));
  }
  PlayIfSeen(kShotSe, cellId);
  // The screen is checked when the shot is fired and at the artillery's own cell, so the impact is
  // heard 1.1 seconds later even if the camera has moved away.
  if (MapUtil::IsInCameraScreen(MapUtil::GetPositionFromCell(cellId)))
    subscriptions << rx::Timer(kFlightSeconds).Subscribe([](auto) { audio::Sound::Instance().PlaySE(kImpactSe); });
}

}  // namespace gvg
