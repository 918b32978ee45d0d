#pragma once

#include <google/protobuf/repeated_field.h>

#include "world/request.h"

namespace proto {
class GuildMemberList;
class RewardInfo;
}  // namespace proto

namespace world {

// Adds what the members have received from the warehouse this week, and what they may receive.
void AddReceivedPresents(Request& request, uint64_t guildId, proto::GuildMemberList& reply);

// Draws what a guild is given for its missions and adds it to a reply's list. Sands, tickets and building materials go
// where donations go, everything else into its warehouse.
enum class GuildDeed : uint32_t { SharedMission = 440001, WeeklyGoal = 440002 };  // by their names in the history
void GrantToGuild(Request& request, uint32_t rewardGroupId, GuildDeed deed,
                  google::protobuf::RepeatedPtrField<proto::RewardInfo>& received);

}  // namespace world
