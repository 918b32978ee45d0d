// The present box, for handlers that give rewards.

#pragma once

#include "features/common/rewards/rules/reward_definitions.h"
#include "proto/enum_reward.pb.h"
#include "proto/reward.pb.h"
#include "world/request.h"

namespace world {

// It waits there for 30 days. A UserGift is titled with the name of who sends it.
void SendPresent(Request& request, const proto::RewardInfo& reward, const std::string& title);
void SendPresentTo(Request& request, uint64_t playerId, const proto::RewardInfo& reward, const std::string& title,
                   proto::PresentBoxSenderCategory::Enum sender);

// What the bands give for a place in a ranking, or for an amount. Bots get nothing.
void SendPrize(Request& request, uint64_t playerId, const common::RankingRewardMapDefinition& bands, uint64_t value,
               const std::string& title);

// Like Grant, but what doesn't fit into its storage goes into the present box. Returns whether it fitted.
bool GrantOrSendPresent(Request& request, const proto::RewardInfo& reward);
// The same for a master reward group, like GrantGroup. `received` lists every reward, wherever it went.
void GrantOrSendGroup(Request& request, uint32_t rewardGroupId,
                      google::protobuf::RepeatedPtrField<proto::RewardInfo>* received = nullptr);

uint32_t CountPresents(Request& request);

}  // namespace world
