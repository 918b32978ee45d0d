#pragma once

#include <google/protobuf/repeated_field.h>

#include "world/request.h"

namespace proto {
class GuildMemberList;
class RewardInfo;
}  // namespace proto

namespace world {

// Adds the presents that each member has received from the warehouse this week, and their limit.
void AddReceivedPresents(Request& request, uint64_t guildId, proto::GuildMemberList& reply);

// Grants a guild its rewards for a mission and adds them to a reply's list. Sands, tickets and building materials are
// added to the guild like donations, all other items to its warehouse.
enum class GuildDeed : uint32_t { SharedMission = 440001, WeeklyGoal = 440002 };  // master texts for the history
void GrantToGuild(Request& request, uint32_t rewardGroupId, GuildDeed deed,
                  google::protobuf::RepeatedPtrField<proto::RewardInfo>& received);

// A bot that leads the player's guild hands something out to them, within the limits for presents. Those who have
// joined today get nothing yet, or new accounts could empty the warehouse.
void HandOutForBots(Request& request);

}  // namespace world
