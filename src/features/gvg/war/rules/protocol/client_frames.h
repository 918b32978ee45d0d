// The frames that a client sends to the war server. Members are in the order of transmission.

#pragma once

#include "features/gvg/war/rules/pin_data.h"
#include "features/gvg/war/rules/player/player_records.h"
#include "features/gvg/war/rules/protocol/commands.h"

namespace gvg {

// The match settings for a debug join into an unused room.
struct RoomJoinFreeDebugOp {
  eTeam team{};
  int32_t matchTime = 0, memberLimitPerTeam = 0, currentConnectionNum = 0;
  TrailingText startBattleDate;
};

// Requests to join the war. A debug join is ToBytes(eCom::RoomJoinFreeDebug, join).
struct RoomJoinOp {
  static constexpr eCom kId = eCom::RoomJoin;
  int32_t roomId = 0;  // the id of the battle field
  uint64_t guildId = 0;
  PlayerSpec playerSpec;  // without the values that depend on the job
  uint32_t cp = 0;
  uint64_t accountId = 0;
  std::string country, adId, idfv, store;
  std::optional<RoomJoinFreeDebugOp> freeDebug;

  static void Fields(auto& self, auto& wire) {
    auto& spec = self.playerSpec;
    wire(self.roomId, self.guildId, spec.playerId, spec.name, spec.job, spec.gender, spec.parameters);
    wire(self.cp, self.accountId, self.country, self.adId, self.idfv, self.store, self.freeDebug);
  }
};

// Blue sees the field rotated by 180 degrees, so the inputs of its players are rotated back before they are sent.
constexpr uint8_t StickToSend(eTeam team, uint8_t index) {
  constexpr int kDirections = PosUtil::kVirtualStickDivideNum;
  return team == eTeam::Blue && index < kDirections ? (index + kDirections / 2) % kDirections : index;
}
constexpr int RotationToSend(eTeam team, int degrees) { return team == eTeam::Blue ? (degrees + 180) % 360 : degrees; }

namespace to_server {

template <eCom Id>
struct IdOnly {
  static constexpr eCom kId = Id;
};
template <eCom Id>
struct WithTarget {
  static constexpr eCom kId = Id;
  int32_t id = 0;
};

using SyncAll = IdOnly<eCom::SyncAll>;
using Surrender = IdOnly<eCom::Surrender>;
using HealthOk = IdOnly<eCom::HealthOk>;
using BattleFailed = IdOnly<eCom::BattleFailed>;
using BattleExit = IdOnly<eCom::BattleExit>;

using HealthCheck = WithTarget<eCom::HealthCheck>;  // attacks the player with that number
using FacilityBattleStart = WithTarget<eCom::FacilityBattleStart>;
using BeastBattleStart = WithTarget<eCom::BeastBattleStart>;
using BattleCheer = WithTarget<eCom::BattleCheer>;
using Dismantle = WithTarget<eCom::Dismantle>;

struct SetId {
  static constexpr eCom kId = eCom::SetId;
  uint64_t playerId = 0;
  int32_t battleFieldId = 0;
};

struct Respawn {
  static constexpr eCom kId = eCom::Respawn;
  int32_t facilityId = 0;
  eRespawnType type{};
};

struct FieldTap {
  static constexpr eCom kId = eCom::FieldTap;
  Pos target;
};

struct VirtualStick {
  static constexpr eCom kId = eCom::VirtualStick;
  uint8_t angle = 0;
  Pos nowPos;
};

// Set either the battle or the facility.
struct BattleJoin {
  static constexpr eCom kId = eCom::BattleJoin;
  int32_t battleId = -1, facilityId = -1;
};

struct Construction {
  static constexpr eCom kId = eCom::Construction;
  eMapObjType type{};
  int32_t cellId = 0, rotate = 0;
};

struct ArtilleryShoot {
  static constexpr eCom kId = eCom::ArtilleryShoot;
  int32_t facilityId = 0, battleId = 0;
};

struct MapPin {
  static constexpr eCom kId = eCom::MapPin;
  PinData pin;
};

struct Dash {
  static constexpr eCom kId = eCom::Dash;
  bool enable = false;
};

}  // namespace to_server
}  // namespace gvg
