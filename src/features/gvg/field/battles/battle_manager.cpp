/*
 * Passes the server's battle events on to the adapter that moves the player into the battle scene,
 * and announces results on the field. The constructor subscribes to the events. Starts and joins
 * are dropped unless they concern the own player, while results and failures are handled for any
 * battle. The handlers look the battle up in the war by its id, so the war must already hold it
 * when the event arrives.
 */
#include "features/gvg/field/battles/battle_manager.h"

#include "audio/sound.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {
namespace {

constexpr int kOccupySe = 10483, kDestroyedSe = 10474;

// Expects the shrine to show its new holder already. A shrine gained by the own side is reported
// at once, and one that the enemy takes from nobody is passed over. Otherwise the own side has
// lost it, and the count of its remaining shrines picks the message: with one left it is
// DecreaseIncreaseShrine, with none ShrineZero.
void TellOfShrine(const Facility& shrine, eTeam previousHolder) {
  using Message = WarSgl::Message;
  auto& own = WarSgl::Instance();
  const eTeam side = own.GetPlayer()->team;
  if (shrine.occupiedTeam == side) return own.EnqueueMessage(Message::IncreaseShrine);
  if (previousHolder == eTeam::None) return;
  const bool hasMore = own.GetWar()->GetOcuupyCount(side, eMapObjType::Shrine) > 0;
  own.EnqueueMessage(hasMore ? Message::DecreaseIncreaseShrine : Message::ShrineZero);
}

}  // namespace

BattleManager::BattleManager() {
  const auto& server = WebuSocketManager::Instance();
  const auto start = [this](const auto& battle) {
    // The own number is the whole list here, so the own player is also its first entry and leads
    // the battle.
    if (WarSgl::Instance().IsMe(battle.playerNo)) BattleRequest(battle.battleId, {battle.playerNo});
  };
  const auto receive = [this](const auto& event) { OnReceive(event); };
  subscriptions << server.On<from_server::FacilityBattleStart>().Subscribe(start)
                << server.On<from_server::BeastBattleStart>().Subscribe(start)
                << server.On<from_server::PlayerBattleStart>().Subscribe(receive)
                << server.On<from_server::BattleJoin>().Subscribe(receive)
                << server.On<BattleInfoResult>().Subscribe(receive)
                << server.On<from_server::BattleFailed>().Subscribe(
                       [this](const auto& failed) { interaction.ReleaseStandby(failed.battleId); });
}

void BattleManager::OnReceive(const from_server::PlayerBattleStart& start) {
  const int leader = start.leader.playerNo, enemy = start.enemy.playerNo;
  const auto& own = WarSgl::Instance();
  // Both fighters' clients pass this check, but only the attacker's finds itself first in the list
  // and enters as the leader.
  if (!own.IsMe(leader) && !own.IsMe(enemy)) return;
  BattleRequest(start.battleId, {leader, enemy});
}

void BattleManager::BattleRequest(int battleId, const std::vector<int>& playerNumbers) {
  auto& own = WarSgl::Instance();
  const War& war = *own.GetWar();
  std::vector<ConstPlayerPtr> fighters;
  for (const int number : playerNumbers) fighters.push_back(war.GetPlayer(number));
  own.myState = eWarState::Battle;
  const Battle& battle = *war.GetBattle(battleId);
  interaction.GoToBattleScene(battle, own.IsMe(playerNumbers[0]), own.GetPlayer()->team,
                              MakeBattleEntry(war, battle, fighters));
}

void BattleManager::OnReceive(const from_server::BattleJoin& join) {
  const auto& own = WarSgl::Instance();
  if (!own.IsMe(join.playerNo)) return;
  const Player& player = *own.GetPlayer();
  const Battle& battle = *own.GetWar()->GetBattle(join.value);
  interaction.JoinToBattleScene(battle, player.team, MakeIntrusion(*own.GetWar(), battle, player));
}

void BattleManager::OnReceive(const BattleInfoResult& result) {
  // The wait ends before the outcome is looked at, so this happens for results without a case
  // below too.
  interaction.ReleaseStandby(result.battleId);
  auto& own = WarSgl::Instance();
  // The pointer is followed only for Occupy and ReviveFortress, whose results concern a facility.
  const ConstFacilityPtr facility = own.GetWar()->GetBattle(result.battleId)->facility;
  switch (result.outcome.result) {
    case eMapObjResult::Occupy:
      audio::Sound::Instance().PlaySE(kOccupySe);
      if (facility->mapObjType == eMapObjType::Shrine) TellOfShrine(*facility, result.outcome.previousHolder);
      break;
    case eMapObjResult::DestroyFacility:
      audio::Sound::Instance().PlaySE(kDestroyedSe);
      break;
    case eMapObjResult::ReviveFortress:
      audio::Sound::Instance().PlaySE(kDestroyedSe);
      if (facility->occupiedTeam == own.GetPlayer()->team) own.EnqueueMessage(WarSgl::Message::ActivateFortressBoost);
      break;
    default:
      break;
  }
}

}  // namespace gvg
