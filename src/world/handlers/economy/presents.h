// The present box, for handlers that give rewards.

#pragma once

#include "features/common/rewards/rules/reward_definitions.h"
#include "proto/enum_reward.pb.h"
#include "proto/reward.pb.h"
#include "world/request.h"

namespace world {

// Presents wait for 30 days. A UserGift is titled with its sender's name.
void SendPresent(Request& request, const proto::RewardInfo& reward, const std::string& title);
void SendPresentTo(Request& request, uint64_t playerId, const proto::RewardInfo& reward, const std::string& title,
                   proto::PresentBoxSenderCategory::Enum sender);

// Sends the reward that the bands give for `value`, a place in a ranking or an amount. Bots get nothing.
void SendPrize(Request& request, uint64_t playerId, const common::RankingRewardMapDefinition& bands, uint64_t value,
               const std::string& title);

// Like Grant, but a reward without room goes to the present box. Returns whether there was room.
bool GrantOrSendPresent(Request& request, const proto::RewardInfo& reward);
// Also adds the reward to one of the two lists that such replies have.
template <class Reply>
void GrantOrSendPresent(Request& request, const proto::RewardInfo& reward, Reply& reply) {
  *(GrantOrSendPresent(request, reward) ? reply.add_inventory_receive_list() : reply.add_present_receive_list()) =
      reward;
}
// The same for a master reward group, like GrantGroup. `received` lists every reward, in the inventory or the present
// box.
void GrantOrSendGroup(Request& request, uint32_t rewardGroupId,
                      google::protobuf::RepeatedPtrField<proto::RewardInfo>* received = nullptr);

uint32_t CountPresents(Request& request);

}  // namespace world
