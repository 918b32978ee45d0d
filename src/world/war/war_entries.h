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

// None if the player isn't in the battle of that realtime room.
std::optional<realtime::messages::GvgEntryRequest> EntryOf(const gvg::War& war, const std::string& room,
                                                           uint64_t playerId);
std::optional<realtime::messages::GvgIntrudeRequest> IntrusionOf(const gvg::War& war, const std::string& room,
                                                                 uint64_t playerId);

}  // namespace world
