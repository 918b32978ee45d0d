// The model of one guild war: a field of 300 by 300 cells, two sides, their players, facilities, beasts and battles.
// The server and every client run it. It depends only on its members, the master data and its clock, so copies that
// apply the same operations in the same order stay equal: only its rules and the server's frames change it, and screens
// are given a const War. Main thread only.
//
// An id that the war doesn't hold is a KeyNotFound or NullReference, unless an operation says otherwise.

#pragma once

#include <functional>
#include <map>
#include <span>

#include "features/gvg/war/rules/battle.h"
#include "features/gvg/war/rules/gvg_date_time.h"
#include "features/gvg/war/rules/map/grid_map.h"
#include "features/gvg/war/rules/team.h"

namespace pmaster {
class GvgBattleFieldContents;
class GvgBattleScore;
class GvgFacilityBonusArtillery;
class GvgInitBuildingInfo;
}  // namespace pmaster

namespace gvg {

class War {
 public:
  using Clock = std::function<engine::DateTime()>;
  explicit War(Clock clock = GvgDateTime::Now) : clock(std::move(clock)) {}
  War(const War&) = delete;
  War& operator=(const War&) = delete;

  engine::DateTime Now() const { return clock(); }

  // ---- setting up: a client restores a snapshot into a new war, a server calls the rest in this order
  void Restore(std::string_view snapshot);
  std::string GetBytes() const;
  // By gvgId and gvgBattleFieldContentsId.
  void SetMasterTables();
  void Initialize(int capacity) { players = std::vector<Part<Player>>(static_cast<size_t>(capacity)); }
  // Removes players, battles and facilities, and waits for the start.
  void Clear();
  // The map must be in the MapReader. The sanctuaries are closed unless the war has started.
  void PreparedMap(uint32_t id, const std::function<void(FacilitySetup)>& addFacility = {});
  void SetTeam(eTeam team, GuildInfo guild);

  // ---- time
  void WarStart();
  void SetTimer(engine::DateTime startTime);
  void ReduceTimer(int seconds) { warStartTime = warStartTime.AddSeconds(-seconds); }
  // The fixed step, 50 times a second. Allocates nothing.
  eWarEndReason OnUpdate();

  // ---- sides and players
  Team& TeamOf(eTeam team);
  const Team& TeamOf(eTeam team) const;
  const PlayerPtr& AddNewPlayer(int number, const PlayerSpec& spec, eTeam team, bool isMaster);
  const PlayerPtr& UpdatePlayer(int playerNo, const PlayerSpec& spec);
  void RemovePlayer(int playerNo) { engine::At(players, playerNo) = nullptr; }
  // Empty for a free slot.
  const PlayerPtr& GetPlayer(int index);
  ConstPlayerPtr GetPlayer(int index) const;
  // The player walks there in the following steps.
  void SetPos(int playerNo, Pos end);
  // At that facility, or else at the player's sanctuary.
  void SetRespawnCellId(int playerNo, int facilityId);

  // ---- the field
  const pmaster::GvgInitBuildingInfo& FindInitBuildingInfo(eTeam team, eMapObjType category) const;
  int SanctuaryCell(eTeam team) const;
  std::span<const int> SanctuaryZone(eTeam team) const;
  bool TargetIsInSanctuary(const Player& player) const;
  bool InPlayer(int cellId) const;
  // Materials and limits are not its business.
  eBuildReason CheckBuildArea(int cellId, eMapObjType type, int rotate) const;

  // ---- facilities and beasts
  // Neutral ones have level 0. Null if there is no such row.
  master::RowPtr<pmaster::GvgBuilding> FindBuilding(eMapObjType type, uint32_t level) const;
  const FacilityPtr& GetFacility(int facilityId);
  ConstFacilityPtr GetFacility(int facilityId) const;
  FacilityPtr AddFacility(FacilitySetup setup);
  // A wall stays as a broken wall. An unknown id is ignored.
  void RemoveFacility(int facilityId);
  void Dismantle(int facilityId);
  eMapObjResult BeatFacility(int facilityId, eTeam winner);
  // Of resource buildings.
  int GetOcuupyCount(eTeam team, eMapObjType type) const;
  std::string GetOcuupyCountWithColor(eTeam team, eMapObjType type) const;
  master::RowPtr<pmaster::GvgFacilityBonusArtillery> GetArtillery(eTeam team) const;
  uint32_t GetMinstrelBonus(eTeam team, Pos battleFieldPos) const;
  // The skill that a side's artillery casts into a battle at that place.
  uint32_t GetArtillerySkillId(eTeam team, Pos battleFieldPos) const;
  BeastPtr AddBeast(int beastId, int cellId, int hp, eBeastType type);
  // An unknown id is ignored.
  void KilledBeast(int beastId, eTeam winner);

  // ---- battles. The three that add one return none if its id is taken.
  const BattlePtr& GetBattle(int battleId);
  ConstBattlePtr GetBattle(int battleId) const;
  BattlePtr FindBattle(int battleId);
  ConstBattlePtr FindBattle(int battleId) const;
  BattlePtr AddPlayerBattle(int battleId, std::string roomId, int leaderNo, Pos leaderTarget, int enemyNo,
                            Pos enemyTarget);
  BattlePtr AddBeastBattle(int battleId, std::string roomId, int beastId, int playerNo);
  BattlePtr AddFacilityBattle(int battleId, std::string roomId, int facilityId, int playerNo);
  void BattleEnd(int battleId);
  // These four do nothing for a battle that has ended.
  bool JoinToBattle(int battleId, int playerNo);
  // Counts as a defeat. Returns how many of the leaver's side remain.
  int BattleLeave(int battleId, int playerNo, std::span<const PlayerHpMpRate> rates);
  void BattleCheer(int battleId, eTeam team);
  eCheerResult CanCheer(int battleId, eTeam team) const;

  uint32_t gvgId = 0, gvgBattleFieldId = 0, gvgBattleFieldContentsId = 0;
  uint32_t mapId = 0;
  eGvgType gvgType{};
  uint32_t gvgMatchTime = 0;
  int gvgTimeLimitSec = 0;

  int frame = 0;
  eWarState state = eWarState::Room;
  bool timeStarted = false;
  engine::DateTime warStartTime;
  int remainSec = 0;

  GridMap map;
  std::vector<Part<Player>> players;  // by player number; as many as the war's capacity
  std::map<int, Part<Facility>> facilities;
  std::map<int, Part<Beast>> beasts;
  std::map<int, Part<Battle>> battles;
  std::vector<BeastInfo> beastInfos;

  master::RowPtr<pmaster::GvgBattleFieldContents> gvgBattleFieldContents;
  master::RowPtr<pmaster::GvgBattleScore> gvgBattleScore;
  master::List<pmaster::GvgBuilding> gvgBuildings;
  master::Rows<pmaster::GvgInitBuildingInfo> gvgInitBuildingInfos;
  std::map<eMapObjType, int> buildingLimit;  // for each side; the model doesn't enforce it

  // Listeners, as a player has them.
  mutable std::function<void(int facilityId)> onBeforeRemoveFacilities;
  mutable std::function<void()> onAfterRemoveFacilities;
  mutable std::function<void(eTeam previousHolder)> onShrineReset;

 private:
  void LoadBuildings();
  void LoadBeasts();
  void StepFacilities();
  void StepPlayers();

  eBuildReason CheckClearance(Pos centre, eMapObjType type) const;
  void Revive(Facility& fortress);
  void Occupy(Facility& facility, eTeam team);

  void RequireSlot(int index) const;
  BattlePtr StartBattle(int battleId, std::string roomId, eBattleType type, int attackerNo);
  Pos StandPoint(const Facility& facility, Pos attacker) const;

  Clock clock;
  std::map<eTeam, Team> teams;
  std::map<eTeam, std::vector<int>> sanctuaryZones;
  std::vector<int> baseKeys;  // the ids of the facilities, in the order in which they were added
};

}  // namespace gvg
