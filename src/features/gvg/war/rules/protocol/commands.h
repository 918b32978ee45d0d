// A frame is one WebSocket message: a command id and its payload. Each frame type is a struct with its id.

#pragma once

#include "features/gvg/war/rules/protocol/wire.h"

namespace gvg {

// Identifies the game in the address of the war server.
constexpr std::string_view kBundleIdentifier = "lumo";

enum class eCom : uint8_t {
  SetId,
  RoomJoin,
  RoomLeave,
  WarStart,
  WarEnd,
  Respawn,
  Surrender,
  FieldTap,
  VirtualStick,
  PlayerBattleStart,
  FacilityBattleStart,
  BeastBattleStart,
  BattleJoin,
  BattleCheer,
  BattleFailed,
  BattleExit,
  BattleInfo,
  BattleLeave,
  BattleInfoEnd,
  Construction,
  Dismantle,
  ArtilleryOn,
  ArtilleryShoot,
  ArtilleryCancel,
  PopMonster,
  PushMessage,
  SyncMaterial,
  SyncAll,
  SyncTime,
  HealthCheck,
  HealthOk,
  MapPin,
  Dash,
  Reconnect,
  RoomJoinDebug,
  RoomJoinFreeDebug,
  DebugFunc,
  // Control frames of the server.
  CmdDisconnected = 253,
  CmdError,
  CmdForceClose,
};

template <class Frame>
std::string ToFrame(const Frame& frame) {
  return ToBytes(Frame::kId, frame);
}

// Throws FormatError for an empty frame.
inline eCom CommandOf(std::string_view frame) { return FromBytes<eCom>(frame); }

}  // namespace gvg
