// The requests with which players enter the battles of a war. The battle server takes the stage, the sides and the
// players' health from here, not from the clients.

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "features/gvg/war/rules/war.h"
#include "realtime/messages/gvg_entry_request.h"

namespace world {

// The players who start the battle: the attacker, and in a duel also the attacked player.
std::vector<int> StartersOf(const gvg::Battle& battle);

// Whether a player of the battle in that room may enter it. Those who join the battle wait until it has begun.
bool MayEnter(const gvg::War& war, const std::string& room, uint64_t playerId, bool hasBegun);

// For a player of the battle in that room; none for anybody else.
std::optional<realtime::messages::GvgEntryRequest> EntryOf(const gvg::War& war, const std::string& room,
                                                           uint64_t playerId);
std::optional<realtime::messages::GvgIntrudeRequest> IntrusionOf(const gvg::War& war, const std::string& room,
                                                                 uint64_t playerId);

}  // namespace world
