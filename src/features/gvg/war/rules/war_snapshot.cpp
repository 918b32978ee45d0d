// Writes and reads a whole war. The format lacks dash gauges, sticks, recovery countdowns, contributions and the
// fortress boost, which a restored war has at their initial values.

#include "engine/errors.h"
#include "features/gvg/war/rules/protocol/wire.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {
namespace {

constexpr int32_t kNoTarget = -1;
constexpr size_t kMaxCapacity = 1024;  // far above any real war; a step takes time proportional to its square

// The snapshot's records. Facilities have none here, because FacilitySetup is one.
struct TeamRecord {
  int32_t battleScore = 0;
  BuildingMaterial materials;
  GuildInfo guild;
  std::array<PinData, 4> pins;
};

struct PlayerIdentity {
  int32_t playerNo = 0;
  uint64_t playerId = 0;
  ShortText name;
  eTeam team{};
  eJob job{};
  int32_t gender = 0;
  bool isMaster = false;
  int32_t distancePerSec = 0, viewLength = 0;
  PlayerDeck::Parameters maxParameters;
  eJobSkillType skillType{};
  float skillValue = 0;
};

struct BeastRecord {
  int32_t beastId = 0, cellId = 0;
  eBeastType type{};
  int32_t hp = 0;
};

struct BattleRecord {
  int32_t battleId = 0;
  RoomName room;
  eBattleType type{};
  int32_t masterNo = 0;
  Pos pos;
  engine::DateTime redCheered, blueCheered;
  std::array<int32_t, kBattleJoinMax> redHistory{}, blueHistory{};
  int32_t facilityId = kNoTarget, beastId = kNoTarget;
  std::vector<int32_t> playerNos;
};

// Used for reading and writing.
void PlayerProgress(auto& wire, auto& player, auto& lives) {
  wire(player.state, player.battleId, player.spawnCellId, lives, player.startPos, player.targetPos, player.nowPos);
  wire(player.deathCount, player.deathPenaltySec, player.exitPenaltySec, player.stunPenaltySec);
}

void WritePlayer(WireWriter& wire, const Player& p) {
  wire(PlayerIdentity{p.playerNo,
                      p.playerId,
                      {p.name},
                      p.team,
                      p.job,
                      p.gender,
                      p.isMaster,
                      p.distancePerSec,
                      p.viewLength,
                      p.deck.GetMaxParameters(),
                      p.skillType,
                      p.skillValue});
  const auto lives = p.deck.GetCurrentParameters();
  PlayerProgress(wire, p, lives);
}

void ReadPlayer(WireReader& wire, War& war) {
  const auto who = wire.Next<PlayerIdentity>();
  const PlayerSpec spec{who.playerId,
                        who.name.text,
                        who.job,
                        who.gender,
                        who.distancePerSec,
                        who.viewLength,
                        {who.maxParameters.begin(), who.maxParameters.end()},
                        who.skillType,
                        who.skillValue};
  Player& player = *war.AddNewPlayer(who.playerNo, spec, who.team, who.isMaster);

  PlayerDeck::Parameters lives;
  PlayerProgress(wire, player, lives);
  for (const auto& [index, life] : lives) player.deck.UpdateHpMp(index, life);
  if (player.deathPenaltySec > 0 || player.exitPenaltySec > 0) player.stunPenaltySec = 0;
}

void ReadTeam(WireReader& wire, War& war, eTeam side) {
  const auto record = wire.Next<TeamRecord>();
  war.SetTeam(side, record.guild);
  Team& team = war.TeamOf(side);
  team.battleScore = record.battleScore;
  team.holdingMaterials = record.materials;
  team.mapPinPos = record.pins;
}

BattleRecord ToRecord(const War& war, const Battle& battle) {
  const auto &red = battle.sides.at(eTeam::Red), &blue = battle.sides.at(eTeam::Blue);
  BattleRecord record{battle.battleId,       {battle.multiplayRoomId}, battle.battleType,
                      battle.battleMasterNo, battle.battleFieldPos,    red.lastCheeredTime,
                      blue.lastCheeredTime,  red.joinPlayerHistory,    blue.joinPlayerHistory};
  // A target that another battle has destroyed isn't in the snapshot.
  if (battle.facility && war.facilities.contains(battle.facility->facilityId))
    record.facilityId = battle.facility->facilityId;
  if (battle.beast && war.beasts.contains(battle.beast->beastId)) record.beastId = battle.beast->beastId;
  for (const auto& player : battle.inPlayers) record.playerNos.push_back(player->playerNo);
  return record;
}

// The record doesn't contain the attacker's side and the beast's battle. They are derived here, or the battle would end
// differently than on the server.
void RestoreBattle(War& war, const BattleRecord& record) {
  if (war.battles.contains(record.battleId)) throw engine::FormatError("The snapshot has one battle twice.");
  // The attacker is the first player in the history of their side. Their slot may be empty by now, or taken by another
  // player.
  const eTeam attackers = record.redHistory[0] == record.masterNo ? eTeam::Red : eTeam::Blue;
  const auto battle =
      std::make_shared<Battle>(war, record.battleId, record.room.text, record.type, record.masterNo, attackers);
  battle->battleFieldPos = record.pos;
  battle->sides = {{eTeam::Red, {record.redCheered, record.redHistory}},
                   {eTeam::Blue, {record.blueCheered, record.blueHistory}}};
  // Another battle may have destroyed the target. That isn't an error, or nobody could join the war any more.
  if (war.facilities.contains(record.facilityId)) battle->facility = war.GetFacility(record.facilityId);
  if (war.beasts.contains(record.beastId)) {
    battle->beast = BeastPtr(war.beasts.at(record.beastId));
    battle->beast->battleId = record.battleId;
  }
  for (const int number : record.playerNos) {
    if (const auto& player = war.GetPlayer(number)) battle->inPlayers.push_back(player);
  }
  war.battles[record.battleId] = battle;
}

}  // namespace

std::string War::GetBytes() const {
  WireWriter wire;
  wire(gvgId, gvgBattleFieldId, gvgBattleFieldContentsId);
  wire(static_cast<int32_t>(players.size()), frame, warStartTime, gvgTimeLimitSec, state, mapId);
  for (const eTeam side : {eTeam::Red, eTeam::Blue}) {
    const Team& team = TeamOf(side);
    wire(TeamRecord{team.battleScore, team.holdingMaterials, team.guildInfo, team.mapPinPos});
  }
  for (const auto& player : players) {
    wire(!player);
    if (player) WritePlayer(wire, *player);
  }
  wire(static_cast<int32_t>(facilities.size()));
  for (const auto& [id, facility] : facilities) wire(facility->ToSetup());
  wire(static_cast<int32_t>(beasts.size()));
  for (const auto& [id, beast] : beasts) wire(BeastRecord{id, beast->cellId, beast->type, beast->hp});
  wire(static_cast<int32_t>(battles.size()));
  for (const auto& [id, battle] : battles) wire(ToRecord(*this, *battle));
  wire(gvgType, gvgMatchTime);
  return wire.Take();
}

void War::Restore(std::string_view snapshot) {
  WireReader wire(snapshot);
  Clear();
  beasts.clear();
  wire(gvgId, gvgBattleFieldId, gvgBattleFieldContentsId);
  SetMasterTables();

  const size_t capacity = wire.NextCount();
  if (capacity > kMaxCapacity) throw engine::FormatError("The snapshot has more player slots than any war.");
  Initialize(static_cast<int>(capacity));
  wire(frame, warStartTime, gvgTimeLimitSec, state);
  timeStarted = state == eWarState::War;
  PreparedMap(wire.Next<uint32_t>());

  for (const eTeam side : {eTeam::Red, eTeam::Blue}) ReadTeam(wire, *this, side);
  for (size_t slot = 0; slot < capacity; ++slot) {
    const bool isEmpty = wire.Next<bool>();
    if (!isEmpty) ReadPlayer(wire, *this);
  }
  for (const auto& setup : wire.Next<std::vector<FacilitySetup>>()) AddFacility(setup);
  for (const auto& beast : wire.Next<std::vector<BeastRecord>>())
    AddBeast(beast.beastId, beast.cellId, beast.hp, beast.type);
  for (const auto& battle : wire.Next<std::vector<BattleRecord>>()) RestoreBattle(*this, battle);
  wire(gvgType, gvgMatchTime);
}

}  // namespace gvg
