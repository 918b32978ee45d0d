// The model of one guild war: a field of 300 by 300 cells, two sides, their players, facilities, beasts and battles.
// The server and all clients run it. It depends only on its members, the master data and its clock, so copies with the
// same operations in the same order stay equal. Only its rules and the server's frames may change it; screens get a
// const War. Main thread only.
//
// Unknown ids throw KeyNotFound or NullReference, unless a function says otherwise.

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
  // Loads the master data for gvgId and gvgBattleFieldContentsId.
  void SetMasterTables();
  void Initialize(int capacity) { players = std::vector<Part<Player>>(static_cast<size_t>(capacity)); }
  // Removes players, battles and facilities, and resets the war to the state before its start.
  void Clear();
  // The map must be in MapReader. The sanctuaries are closed until the war starts.
  void PreparedMap(uint32_t id, const std::function<void(FacilitySetup)>& addFacility = {});
  void SetTeam(eTeam team, GuildInfo guild);

  // ---- time
  void WarStart();
  void SetTimer(engine::DateTime startTime);
  void ReduceTimer(int seconds) { warStartTime = warStartTime.AddSeconds(-seconds); }
  // The fixed step, called 50 times a second. It must not allocate memory.
  eWarEndReason OnUpdate();

  // ---- sides and players
  Team& TeamOf(eTeam team);
  const Team& TeamOf(eTeam team) const;
  const PlayerPtr& AddNewPlayer(int number, const PlayerSpec& spec, eTeam team, bool isMaster);
  const PlayerPtr& UpdatePlayer(int playerNo, const PlayerSpec& spec);
  void RemovePlayer(int playerNo) { engine::At(players, playerNo) = nullptr; }
  // Null for a free slot.
  const PlayerPtr& GetPlayer(int index);
  ConstPlayerPtr GetPlayer(int index) const;
  // The player walks to `end` in the following steps.
  void SetPos(int playerNo, Pos end);
  // The player will return at this facility, or at their sanctuary if the facility is unknown.
  void SetRespawnCellId(int playerNo, int facilityId);

  // ---- the field
  const pmaster::GvgInitBuildingInfo& FindInitBuildingInfo(eTeam team, eMapObjType category) const;
  int SanctuaryCell(eTeam team) const;
  std::span<const int> SanctuaryZone(eTeam team) const;
  bool TargetIsInSanctuary(const Player& player) const;
  bool InPlayer(int cellId) const;
  // Checks only the ground, not the materials and limits.
  eBuildReason CheckBuildArea(int cellId, eMapObjType type, int rotate) const;

  // ---- facilities and beasts
  // Neutral buildings have level 0. Null if there is no row.
  master::RowPtr<pmaster::GvgBuilding> FindBuilding(eMapObjType type, uint32_t level) const;
  const FacilityPtr& GetFacility(int facilityId);
  ConstFacilityPtr GetFacility(int facilityId) const;
  FacilityPtr AddFacility(FacilitySetup setup);
  // A removed wall becomes a broken wall. Unknown ids are ignored.
  void RemoveFacility(int facilityId);
  void Dismantle(int facilityId);
  eMapObjResult BeatFacility(int facilityId, eTeam winner);
  // The number of resource buildings of this type that the side holds.
  int GetOcuupyCount(eTeam team, eMapObjType type) const;
  std::string GetOcuupyCountWithColor(eTeam team, eMapObjType type) const;
  master::RowPtr<pmaster::GvgFacilityBonusArtillery> GetArtillery(eTeam team) const;
  uint32_t GetMinstrelBonus(eTeam team, Pos battleFieldPos) const;
  // The skill that a side's artillery casts into a battle at this position.
  uint32_t GetArtillerySkillId(eTeam team, Pos battleFieldPos) const;
  BeastPtr AddBeast(int beastId, int cellId, int hp, eBeastType type);
  // Unknown ids are ignored.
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
  // The four functions below ignore battles that have ended.
  bool JoinToBattle(int battleId, int playerNo);
  // Leaving counts as a defeat. Returns how many players of that side remain.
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
  std::vector<Part<Player>> players;  // by player number; the size is the war's capacity
  std::map<int, Part<Facility>> facilities;
  std::map<int, Part<Beast>> beasts;
  std::map<int, Part<Battle>> battles;
  std::vector<BeastInfo> beastInfos;

  master::RowPtr<pmaster::GvgBattleFieldContents> gvgBattleFieldContents;
  master::RowPtr<pmaster::GvgBattleScore> gvgBattleScore;
  master::List<pmaster::GvgBuilding> gvgBuildings;
  master::Rows<pmaster::GvgInitBuildingInfo> gvgInitBuildingInfos;
  std::map<eMapObjType, int> buildingLimit;  // per side; the model doesn't enforce it

  // Callbacks for views, as in Player.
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
  std::vector<int> baseKeys;  // facility ids in the order in which they were added
};

}  // namespace gvg
