// What the battle server is told about a battle of the war.

#pragma once

#include "features/battle/entry/rules/entry_data.h"
#include "features/gvg/war/rules/war.h"
#include "realtime/messages/gvg_entry_request.h"

namespace gvg {

constexpr uint8_t TeamNumber(eTeam team) { return team == eTeam::Red ? 0 : 1; }

struct BattleEntry {
  realtime::messages::GvgEntryRequest request;
  battle::GvgEntryOption option;
};

// The attacker is the first fighter. Only a fight between players has a second one.
BattleEntry MakeBattleEntry(const War& war, const Battle& battle, const std::vector<ConstPlayerPtr>& fighters);
// For a player who joins later.
realtime::messages::GvgIntrudeRequest MakeIntrusion(const War& war, const Battle& battle, const Player& player);

}  // namespace gvg
