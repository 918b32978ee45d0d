// Builds the requests that start or join a war's battle on the battle server.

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

// The attacker is the first fighter. Only battles between players have a second one.
BattleEntry MakeBattleEntry(const War& war, const Battle& battle, const std::vector<ConstPlayerPtr>& fighters);
// For a player who joins a running battle.
realtime::messages::GvgIntrudeRequest MakeIntrusion(const War& war, const Battle& battle, const Player& player);

}  // namespace gvg
