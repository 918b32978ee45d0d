// Questions about the room of one party.

#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "features/social/party/rules/party_properties.h"
#include "streaming/party.pb.h"

namespace world {

// What the records of a player say. Clients can't change it.
struct PartyStanding {
  std::string nickname;
  uint64_t guildId = 0;
  uint32_t power = 0;  // of bots and of players who are online
  uint32_t jobLevel = 0;
  std::set<uint64_t> blocked;  // players whose invitations are dropped
};

social::party::RoomProperty PropertyOf(const LumoParty::Room& room);
bool IsFull(const LumoParty::Room& room);
bool HasMember(const LumoParty::Room& room, uint64_t playerId);
// Returns the name of the realtime room for the party's next battle.
std::string BattleOf(const LumoParty::Room& room);

// Tells whether the player is strong enough.
bool MeetsConditions(const LumoParty::Room& room, const PartyStanding& player);
// Tells whether the leader lets the player find the party: everybody, the leader's guild, or nobody.
bool IsVisibleTo(const LumoParty::Room& room, const PartyStanding& player);
bool IsListedFor(const LumoParty::Room& room, const LumoParty::PartySearchRequest& search, const PartyStanding& player);
LumoParty::RoomInfo InfoOf(const LumoParty::Room& room);  // for the list of found parties

}  // namespace world
