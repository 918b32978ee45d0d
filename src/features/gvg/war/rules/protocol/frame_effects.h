// Applies the server's frames to the model. Server and clients call the same functions, which keeps their models equal.
// A frame that names an unknown object throws; changes before that remain.

#pragma once

#include "features/gvg/war/rules/protocol/server_frames.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {

struct BattleOutcome {
  eMapObjResult result = eMapObjResult::None;
  eTeam previousHolder = eTeam::None;  // the last holder of a conquered facility
};

// Reads a frame and applies it. Frames that don't concern the model are ignored. `ownPlayerNo` is the client's player;
// the server passes none.
void ApplyFrame(War& war, std::string_view frame, int ownPlayerNo = kEmptyPlayerNo);

// Clients ignore these commands while the war is in the state Room.
bool IsIgnoredInRoom(eCom command);

void Apply(War& war, const from_server::RoomJoin& frame);
void Apply(War& war, const from_server::WarStart& frame);
void Apply(War& war, const from_server::WarEnd& frame);
void Apply(War& war, const from_server::SyncMaterial& frame);
void Apply(War& war, const from_server::CmdDisconnected& frame);
void Apply(War& war, const from_server::Respawn& frame);
void Apply(War& war, const from_server::FieldTap& frame);
void Apply(War& war, const from_server::VirtualStick& frame, int ownPlayerNo);
void Apply(War& war, const from_server::Dash& frame);
void Apply(War& war, const from_server::MapPin& frame, int ownPlayerNo);
void Apply(War& war, const from_server::PlayerBattleStart& frame);
void Apply(War& war, const from_server::FacilityBattleStart& frame);
void Apply(War& war, const from_server::BeastBattleStart& frame);
void Apply(War& war, const from_server::BattleJoin& frame);
void Apply(War& war, const from_server::BattleCheer& frame);
void Apply(War& war, const from_server::BattleFailed& frame);
void Apply(War& war, const from_server::BattleExit& frame);
void Apply(War& war, const from_server::BattleInfo& frame);
void Apply(War& war, const from_server::BattleInfoEnd& frame);
void Apply(War& war, const from_server::BattleLeave& frame);
void Apply(War& war, const from_server::Construction& frame);
void Apply(War& war, const from_server::Dismantle& frame);
void Apply(War& war, const from_server::ArtilleryShoot& frame);
void Apply(War& war, const from_server::PopMonster& frame);

// Like Apply, but without War::BattleEnd, for callers that still need the battle.
BattleOutcome SettleBattle(War& war, const from_server::BattleInfoEnd& frame);

}  // namespace gvg
