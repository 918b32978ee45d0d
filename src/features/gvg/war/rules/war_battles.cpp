// The war's battles: their positions, and players who join or leave.

#include <algorithm>

#include "features/gvg/war/rules/map/footprints.h"
#include "features/gvg/war/rules/required.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {

// Starts, fills and ends the fights of a war, and moves players on the field to match. The three
// Add methods refuse an id that is in use, then share StartBattle, which enters the attacker and
// stores the battle. Joining, leaving and cheering use FindBattle and tolerate an unknown id,
// whereas BattleEnd looks the battle up through Required. A battle holds its facility or beast,
// which in turn holds the battle's id, so both sides have to change together.
const BattlePtr& War::GetBattle(int battleId) { return Required(battles, battleId, "battle"); }
ConstBattlePtr War::GetBattle(int battleId) const { return Required(battles, battleId, "battle"); }
BattlePtr War::FindBattle(int battleId) { return battles.contains(battleId) ? GetBattle(battleId) : BattlePtr(); }
ConstBattlePtr War::FindBattle(int battleId) const {
  return battles.contains(battleId) ? GetBattle(battleId) : ConstBattlePtr();
}

// The assignment into the map would replace a battle with the same id, so the Add methods check
// for the id before they call this.
BattlePtr War::StartBattle(int battleId, std::string roomId, eBattleType type, int attackerNo) {
  const eTeam team = GetPlayer(attackerNo)->team;
  const BattlePtr battle = std::make_shared<Battle>(*this, battleId, std::move(roomId), type, attackerNo, team);
  battle->Join(GetPlayer(attackerNo));
  battles[battleId] = battle;
  return battle;
}

BattlePtr War::AddPlayerBattle(int battleId, std::string roomId, int leaderNo, Pos leaderTarget, int enemyNo,
                               Pos enemyTarget) {
  if (battles.contains(battleId)) return nullptr;
  SetPos(leaderNo, leaderTarget);
  SetPos(enemyNo, enemyTarget);
  const auto battle = StartBattle(battleId, std::move(roomId), eBattleType::Player, leaderNo);
  battle->battleFieldPos = PosUtil::CenterPos(leaderTarget, enemyTarget);
  battle->Join(GetPlayer(enemyNo));
  return battle;
}

BattlePtr War::AddBeastBattle(int battleId, std::string roomId, int beastId, int playerNo) {
  if (battles.contains(battleId)) return nullptr;
  const BeastPtr& beast = Required(beasts, beastId, "beast");
  const Pos centre = GetPosFromCellId(beast->cellId);
  // The stand is derived from the player's old position, so it has to be computed before SetPos
  // overwrites that position.
  const Pos stand = PosUtil::GetAdjacentPos(GetPlayer(playerNo)->nowPos, centre);
  SetPos(playerNo, stand);

  const auto battle = StartBattle(battleId, std::move(roomId), eBattleType::Monster, playerNo);
  battle->beast = beast;
  battle->battleFieldPos = PosUtil::CenterPos(centre, stand);
  beast->battleId = battleId;
  return battle;
}

BattlePtr War::AddFacilityBattle(int battleId, std::string roomId, int facilityId, int playerNo) {
  if (battles.contains(battleId)) return nullptr;
  const FacilityPtr& facility = GetFacility(facilityId);
  const auto battle = StartBattle(battleId, std::move(roomId), eBattleType::Facility, playerNo);
  battle->facility = facility;
  facility->battleIds.push_back(battleId);

  const Pos stand = StandPoint(*facility, battle->battleMaster->nowPos);
  SetPos(playerNo, stand);
  // With the stand at x = 0 and the facility at x = 10, the battle is placed at x = 3, nearer to
  // the attacker.
  battle->battleFieldPos = PosUtil::Lerp(stand, GetPosFromCellId(facility->cellId), 0.3f);
  return battle;
}

// The first ground or wall cell outside the facility, in the direction of the attacker.
Pos War::StandPoint(const Facility& facility, Pos attacker) const {
  constexpr int kTries = 100;
  const auto footprint = GetRequiredFields(facility.mapObjType, facility.rotate);
  Pos point = GetPosFromCellId(facility.cellId);
  // Walks one cell size per try. Cells that are neither passable nor wall are passed over too, and
  // if no try succeeds, the attacker's own position is the result.
  for (int i = 0; i < kTries; ++i) {
    point = PosUtil::MovedPos(point, attacker, kCellSize);
    const int cell = GetCellIdFromPos(point);
    // The footprint holds offsets from the facility's cell: for a facility at cell 500, a point in
    // cell 501 is looked up as 1. The subtraction is done in 64 bits so that it can't overflow.
    if (!IsInField(point) || std::ranges::count(footprint, int64_t{cell} - facility.cellId) > 0) continue;
    if (map.CanPass(cell)) return point;
    if (map.IsWall(cell)) return GetPosFromCellId(cell);
  }
  return attacker;
}

bool War::JoinToBattle(int battleId, int playerNo) {
  const auto battle = FindBattle(battleId);
  // A refused Join returns before SetPos, so a player who isn't admitted stays where they are.
  if (!battle || !battle->Join(GetPlayer(playerNo))) return false;
  SetPos(playerNo, GetPosFromCellId(battle->GetJoinCellId()));
  return true;
}

void War::BattleEnd(int battleId) {
  // This refers to the object in the map, so the target has to be released before the erase, which
  // may destroy the battle.
  Battle& battle = *GetBattle(battleId);
  if (battle.facility) std::erase(battle.facility->battleIds, battleId);
  if (battle.beast) battle.beast->battleId = kNoneBattleId;
  battles.erase(battleId);
}

int War::BattleLeave(int battleId, int playerNo, std::span<const PlayerHpMpRate> rates) {
  const auto battle = FindBattle(battleId);
  if (!battle) return 0;
  Player& player = *GetPlayer(playerNo);
  const int remaining = battle->Leave(player);
  player.Dead();
  for (int i = 0; i < std::ssize(rates); ++i)
    player.deck.UpdateHpMpWithRate(i, {.hpRate = 0, .mpRate = rates[i].mpRate});
  return remaining;
}

void War::BattleCheer(int battleId, eTeam team) {
  if (const auto battle = FindBattle(battleId)) battle->Cheer(team);
}

eCheerResult War::CanCheer(int battleId, eTeam team) const {
  const auto battle = FindBattle(battleId);
  if (!battle) return eCheerResult::BattleNotFound;
  // A remaining time of 0 permits the cheer, while 1 still blocks it.
  return battle->RemainCheerCoolDownTime(team) < 1 ? eCheerResult::CanCheer : eCheerResult::StillCoolDown;
}

}  // namespace gvg
