/*
 * Tracks a battle's players in two records: inPlayers lists those present, in order of joining,
 * and each side's history the places used up. Join writes both, while Leave shortens only
 * inPlayers. The displayed names follow from who is still present.
 */
#include "features/gvg/war/rules/battle.h"

#include <algorithm>

#include "features/gvg/war/rules/required.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {

Battle::Battle(const War& war, int battleId, std::string multiplayRoomId, eBattleType type, int attackerNo,
               eTeam attackerTeam)
    : battleId(battleId),
      multiplayRoomId(std::move(multiplayRoomId)),
      battleType(type),
      battleMasterNo(attackerNo),
      battleMaster(war.GetPlayer(attackerNo)),
      battleMasterTeam(attackerTeam),
      battleMasterName(battleMaster ? battleMaster->name : ""),
      war(war) {
  // A cool-down that ended 30 minutes ago leaves about -1800 seconds, so neither side starts out
  // waiting.
  const Side fresh{war.Now().AddMinutes(-30)};
  sides = {{eTeam::Red, fresh}, {eTeam::Blue, fresh}};
}

BattleErr Battle::CanJoin(const Player& player) const {
  if (player.team != battleMasterTeam) {
    if (battleType == eBattleType::Monster) return BattleErr::CantJoinToEnemyPvE;
    if (facility && facility->occupiedTeam == eTeam::None) return BattleErr::CantJoinToEnemyNeutralPvM;
  }
  const auto& history = Required(sides, player.team, "team").joinPlayerHistory;
  if (std::ranges::count(history, player.playerNo) > 0) return BattleErr::AlreadyJoined;
  // An empty number marks a free place. With 4, 7 and one empty place, player 9 may join, while 4
  // has already joined.
  return std::ranges::count(history, kEmptyPlayerNo) > 0 ? BattleErr::None : BattleErr::Full;
}

bool Battle::Join(const PlayerPtr& player) {
  // This check also guarantees the empty place that the search below writes to without testing for
  // the end.
  if (CanJoin(*player) != BattleErr::None) return false;
  if (std::ranges::count(inPlayers, player->playerNo, &Player::playerNo) > 0) return true;
  inPlayers.push_back(player);
  player->InBattle(battleId);
  *std::ranges::find(sides[player->team].joinPlayerHistory, kEmptyPlayerNo) = player->playerNo;
  return true;
}

int Battle::GetJoinCellId() const { return GetCellIdFromPos(battleFieldPos); }

int Battle::Leave(const Player& player) {
  // Compares addresses, so pass the model's own player; a copy would remove nobody.
  std::erase_if(inPlayers, [&](const auto& each) { return &*each == &player; });
  return static_cast<int>(std::ranges::count(inPlayers, player.team, &Player::team));
}

void Battle::Cheer(eTeam team) {
  Required(sides, team, "team").lastCheeredTime = war.Now().AddSeconds(kBattleCheerCoolDownSec);
}

int Battle::RemainCheerCoolDownTime(eTeam team) const {
  // Rounds up: 4.2 seconds left count as 5, and 0 appears only once the cool-down is over.
  return engine::TruncateTo<int>(std::ceil((Required(sides, team, "team").lastCheeredTime - war.Now()).TotalSeconds()));
}

ConstPlayerPtr Battle::LeaderOf(eTeam team) const {
  const auto attacker = std::ranges::find(inPlayers, battleMasterNo, &Player::playerNo);
  // The attacker leads only their own side, and only while present; otherwise the earliest joined
  // player left on that side does.
  if (attacker != inPlayers.end() && (*attacker)->team == team) return *attacker;
  const auto first = std::ranges::find(inPlayers, team, &Player::team);
  if (first == inPlayers.end()) return {};
  return *first;
}

std::string Battle::GetBattleMasterName() const {
  const auto leader = LeaderOf(battleMasterTeam);
  // The name stored at the start serves once nobody of the attacker's side is left.
  return leader ? leader->name : battleMasterName;
}

std::string Battle::GetTeamMasterName(eTeam team) const {
  const auto leader = LeaderOf(team);
  return leader ? leader->name : "";
}

}  // namespace gvg
