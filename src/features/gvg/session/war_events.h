// Events of the war server that aren't frames themselves. Most frames are published as they are.

#pragma once

#include <tuple>

#include "engine/rx/subject.h"
#include "features/gvg/war/rules/protocol/frame_effects.h"

namespace gvg {

// The server has refused a BattleJoin.
struct BattleError {
  BattleErr reason{};
};

// Published before the model removes the battle.
struct BattleInfoResult {
  int32_t battleId = 0;
  eTeam winner{};
  BattleOutcome outcome;
};

// A cheer or an artillery supports the own player's battle.
struct SupportSkillData {
  int32_t team = 0;  // numbered as in battles: 0 is Red
  uint32_t skillId = 0;
};

using WarSubjects = std::tuple<
    rx::Subject<from_server::SetId>, rx::Subject<from_server::RoomJoin>, rx::Subject<from_server::SyncAll>,
    rx::Subject<from_server::CmdDisconnected>, rx::Subject<from_server::WarStart>, rx::Subject<from_server::WarEnd>,
    rx::Subject<from_server::SyncMaterial>, rx::Subject<from_server::Respawn>, rx::Subject<from_server::FieldTap>,
    rx::Subject<from_server::VirtualStick>, rx::Subject<from_server::Dash>, rx::Subject<from_server::MapPin>,
    rx::Subject<from_server::PlayerBattleStart>, rx::Subject<from_server::FacilityBattleStart>,
    rx::Subject<from_server::BeastBattleStart>, rx::Subject<from_server::BattleJoin>, rx::Subject<BattleError>,
    rx::Subject<from_server::BattleCheer>, rx::Subject<SupportSkillData>, rx::Subject<from_server::BattleFailed>,
    rx::Subject<from_server::BattleExit>, rx::Subject<from_server::BattleLeave>, rx::Subject<from_server::BattleInfo>,
    rx::Subject<BattleInfoResult>, rx::Subject<from_server::Construction>, rx::Subject<from_server::Dismantle>,
    rx::Subject<from_server::ArtilleryOn>, rx::Subject<from_server::ArtilleryShoot>,
    rx::Subject<from_server::ArtilleryCancel>, rx::Subject<from_server::PopMonster>>;

}  // namespace gvg
