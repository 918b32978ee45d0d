// What the server's frames do to the model. Server and clients call the same functions, which keeps their models equal.
// A frame that names what the war doesn't hold throws; what it changed before stays.

#pragma once

#include "features/gvg/war/rules/protocol/server_frames.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {

struct BattleOutcome {
  eMapObjResult result = eMapObjResult::None;
  eTeam previousHolder = eTeam::None;  // of a beaten facility
};

// Reads a whole frame and applies it. Frames that don't change the model do nothing. `ownPlayerNo` is the client's
// player; the server has none.
void ApplyFrame(War& war, std::string_view frame, int ownPlayerNo = kEmptyPlayerNo);

// Until the war has left the state Room, a client ignores these.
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

// The same without War::BattleEnd, for whoever still needs the battle.
BattleOutcome SettleBattle(War& war, const from_server::BattleInfoEnd& frame);

}  // namespace gvg
