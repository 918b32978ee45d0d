// The frames that the war server sends. Members are in the order of transmission; frame_effects.h applies them to the
// model.

#pragma once

#include "features/gvg/war/rules/building_material.h"
#include "features/gvg/war/rules/pin_data.h"
#include "features/gvg/war/rules/player/player_records.h"
#include "features/gvg/war/rules/protocol/commands.h"
#include "proto/enum_guild.pb.h"

namespace gvg {

// Totals, not increments: they replace the scores in the model.
struct BattleScores {
  int32_t red = 0, blue = 0;
};

struct Timeline {
  eTeam team{};
  ShortText description;
};

struct ResultTimeline {
  BattleScores scores;
  std::vector<Timeline> timelines;
};

// The state of a running or finished battle. Tagged items follow the scores up to the end of the frame.
struct BattleInfoRecord {
  struct PlayerItem {
    int32_t playerNo = 0;
    // The lives are in deck order: entry i goes to slot i of the player's deck.
    std::array<PlayerLife, 3> lives;
    int32_t stunPenalty = 0;
  };

  int32_t battleId = 0;
  // Has an effect on the model only in BattleInfoEnd, where it is compared with the battle's
  // battleMasterTeam to see whether the attackers won.
  eTeam winner{};
  BattleScores scores;
  std::vector<PlayerItem> players;
  // A missing item leaves 0, so 0 HP and no such target look the same in a frame.
  int32_t monsterHp = 0, facilityHp = 0;

  void WriteTo(WireWriter& wire) const;
  // Appends to `players` and keeps an HP whose item is missing, so it needs a fresh record.
  void ReadFrom(WireReader& wire);
};

namespace from_server {

// ---- entry and synchronisation

struct SetId {
  static constexpr eCom kId = eCom::SetId;
  uint64_t playerId = 0;
  int32_t playerNo = 0;
  engine::DateTime serverTime;
};

struct RoomJoin {
  static constexpr eCom kId = eCom::RoomJoin;
  int32_t playerNo = 0;
  bool isMaster = false;
  eTeam team{};
  // Complete, with the values that depend on the job, which RoomJoinOp leaves out.
  PlayerSpec spec;
  Pos pos;
};

struct SyncAll {
  static constexpr eCom kId = eCom::SyncAll;
  // Fills the payload up to its end, because the reader takes all that is left, so no member can
  // follow it.
  std::string snapshot;

  void WriteTo(WireWriter& wire) const { wire.WriteBytes(snapshot); }
  void ReadFrom(WireReader& wire) { snapshot = wire.TakeRest(); }
};

struct WarStart {
  static constexpr eCom kId = eCom::WarStart;
  engine::DateTime time;
};

struct WarEnd {
  struct Contribution {
    eTeam team{};
    int32_t playerNo = 0, points = 0;
    // Breaks ties in WarResult: at equal points, the smaller value ranks first.
    int64_t lastUpdate = 0;
  };
  // A map entry in list form; if a key occurs twice, the later timeline wins in WarResult.
  struct KeyedTimeline {
    int32_t key = 0;
    ResultTimeline timeline;
  };

  static constexpr eCom kId = eCom::WarEnd;
  eWarEndReason reason{};
  eTeam winner{};
  BattleScores scores;
  std::vector<Contribution> contributions;
  std::vector<KeyedTimeline> timelines;
};

struct SyncTime {
  static constexpr eCom kId = eCom::SyncTime;
  engine::DateTime serverTime;
};

struct SyncMaterial {
  static constexpr eCom kId = eCom::SyncMaterial;
  BuildingMaterial red, blue;
};

struct PushMessage {
  static constexpr eCom kId = eCom::PushMessage;
  int32_t number = 0;  // a proto::GvgGeneralMessage
};

// Clients answer with HealthOk.
struct HealthCheck {
  static constexpr eCom kId = eCom::HealthCheck;
};

struct CmdDisconnected {
  static constexpr eCom kId = eCom::CmdDisconnected;
  // Has to stay, because these two values precede the player's number in the transmission.
  std::array<int32_t, 2> unused{};
  int32_t playerNo = 0;
};

struct CmdError {
  static constexpr eCom kId = eCom::CmdError;
  bool isFatal = false;
  RoomJoinResult code{};
  TrailingText message;
};

struct CmdForceClose {
  static constexpr eCom kId = eCom::CmdForceClose;
};

// ---- moving

struct Respawn {
  static constexpr eCom kId = eCom::Respawn;
  // The cell becomes the player's spawnCellId for every type of respawn, penalties included.
  int32_t playerNo = 0, cellId = 0;
  engine::DateTime time;
  // Penalty sends the player back to the sanctuary; Orb, Ticket and Revive refill HP and MP before
  // the respawn.
  eRespawnType type{};
  uint32_t consumption = 0;
};

struct FieldTap {
  static constexpr eCom kId = eCom::FieldTap;
  int32_t playerNo = 0;
  Pos start, end;
};

struct VirtualStick {
  struct Entry {
    int32_t playerNo = 0, angle = 0;
    Pos target;
    // ForceSync also moves the receiving client's own player, while Sync is skipped for it as an
    // echo.
    ePosSync sync{};
  };

  static constexpr eCom kId = eCom::VirtualStick;
  std::vector<Entry> entries;
};

struct Dash {
  static constexpr eCom kId = eCom::Dash;
  int32_t playerNo = 0;
  bool enable = false;
  float gauge = 0;
};

struct MapPin {
  static constexpr eCom kId = eCom::MapPin;
  PinData pin;
};

// ---- battles

struct PlayerBattleStart {
  struct Fighter {
    int32_t playerNo = 0;
    uint64_t playerId = 0;
    Pos target;
  };

  static constexpr eCom kId = eCom::PlayerBattleStart;
  int32_t battleId = 0;
  RoomName room;
  Fighter leader, enemy;
};

struct FacilityBattleStart {
  static constexpr eCom kId = eCom::FacilityBattleStart;
  int32_t battleId = 0;
  RoomName room;
  int32_t facilityId = 0, facilityHp = 0, playerNo = 0;
  // Taken over only while the facility has no raid id.
  uint32_t raidId = 0;
};

struct BeastBattleStart {
  static constexpr eCom kId = eCom::BeastBattleStart;
  int32_t battleId = 0;
  RoomName room;
  int32_t beastId = 0, playerNo = 0;
};

struct BattleJoin {
  static constexpr eCom kId = eCom::BattleJoin;
  bool ok = false;
  int32_t value = 0;  // the battle's id, or a BattleErr if refused
  int32_t playerNo = 0;

  // Serves both reading and writing. `ok` has to come first, because the reader needs it to know
  // whether a player's number follows; after a refusal playerNo keeps its default.
  static void Fields(auto& self, auto& wire) {
    wire(self.ok, self.value);
    if (self.ok) wire(self.playerNo);
  }
};

struct BattleCheer {
  static constexpr eCom kId = eCom::BattleCheer;
  int32_t playerNo = 0, battleId = 0;
  eTeam team{};
  int32_t supportSkillId = 0;
};

struct BattleFailed {
  static constexpr eCom kId = eCom::BattleFailed;
  int32_t battleId = 0;
  std::optional<int32_t> playerNo;  // none if the battle failed for all players

  static void Fields(auto& self, auto& wire) { wire(self.battleId, self.playerNo); }
};

struct BattleExit {
  static constexpr eCom kId = eCom::BattleExit;
  int32_t playerNo = 0;
};

// Has the same layout as BattleInfoEnd, but applying it updates only lives and stun penalties, and
// the battle goes on.
struct BattleInfo : BattleInfoRecord {
  static constexpr eCom kId = eCom::BattleInfo;
};

// Also settles the target, the dead and the scores, and then ends the battle.
struct BattleInfoEnd : BattleInfoRecord {
  static constexpr eCom kId = eCom::BattleInfoEnd;
};

struct BattleLeave {
  static constexpr eCom kId = eCom::BattleLeave;
  int32_t battleId = 0, remainingPlayers = 0, playerNo = 0;
  // Shares of the maximum, unlike the absolute values in BattleInfoRecord.
  std::array<PlayerHpMpRate, 3> rates;
};

// ---- facilities and beasts

struct Construction {
  // Powers of two, so that one value can hold several reasons: 5 is LackMaterial together with
  // PersonInArea.
  enum Failure : int32_t { LackMaterial = 1, IllegalityArea = 2, PersonInArea = 4, CouldNotBuildBarrier = 8 };

  static constexpr eCom kId = eCom::Construction;
  bool ok = false;
  int32_t value = 0;  // the facility's id, or a Failure if refused
  eMapObjType type{};
  int32_t cellId = 0;
  eTeam team{};
  int32_t rotate = 0;
  BattleScores scores;

  static void Fields(auto& self, auto& wire) {
    wire(self.ok, self.value);
    // The details follow only a success; after a refusal they keep their defaults and mustn't be
    // used.
    if (self.ok) wire(self.type, self.cellId, self.team, self.rotate, self.scores);
  }
  // None if it succeeded, or unless exactly one known flag is set.
  std::optional<proto::GvgGeneralMessage::Enum> FailureMessage() const;
};

struct Dismantle {
  static constexpr eCom kId = eCom::Dismantle;
  int32_t facilityId = 0, remainHp = 0;
  BattleScores scores;
};

struct ArtilleryOn {
  static constexpr eCom kId = eCom::ArtilleryOn;
  int32_t facilityId = 0, playerNo = 0;
};

struct ArtilleryShoot {
  static constexpr eCom kId = eCom::ArtilleryShoot;
  int32_t facilityId = 0;
  std::vector<int32_t> battleIds;
  int32_t remainCounter = 0;  // below 1, the artillery has fired
};

struct ArtilleryCancel {
  static constexpr eCom kId = eCom::ArtilleryCancel;
  int32_t playerNo = 0, facilityId = 0;
};

// Each entry becomes one beast through War::AddBeast, with the HP given here.
struct PopMonster {
  struct Entry {
    eBeastType type{};
    int32_t beastId = 0, cellId = 0, hp = 0;
  };

  static constexpr eCom kId = eCom::PopMonster;
  std::vector<Entry> beasts;
};

}  // namespace from_server
}  // namespace gvg
