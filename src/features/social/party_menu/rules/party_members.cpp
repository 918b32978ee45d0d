#include "features/social/party_menu/rules/party_members.h"

#include <algorithm>

#include "master/master_util.h"
#include "master/summaries/player_summaries.h"

namespace social {

std::vector<MemberSummary> OrderMembers(std::vector<MemberSummary> members, uint64_t leaderId) {
  std::erase_if(members, [](const auto& member) { return !member || !member->player; });
  for (const auto& member : members) member->isPartyLeader = member->player->player_id() == leaderId;
  std::ranges::sort(members, {},
                    [](const auto& member) { return std::pair(!member->isPartyLeader, member->player->player_id()); });
  return members;
}

float PartyBonusRate(int memberCount) {
  const int rated = std::clamp(memberCount, 1, 4);
  return master::MasterUtil::GetConstantValue<float>("reward_party_boost_value_" + std::to_string(rated));
}

}  // namespace social
