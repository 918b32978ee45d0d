// Takes and gives a player's currencies, items, equipment and runes. A request is refused if the player lacks
// something.

#pragma once

#include <vector>

#include "app/currency.h"
#include "proto/common.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_reward.pb.h"
#include "world/request.h"

namespace world {

// Blue orbs pay what red ones lack, and free blue orbs are spent before paid ones. `itemId` is for Currency::Item.
void Pay(Request& request, app::Currency currency, uint64_t amount, uint32_t itemId = 0);
// Returns how much of a currency the player can spend; for red orbs that is the sum of all orbs.
uint64_t HeldQuantity(Request& request, app::Currency currency, uint32_t itemId = 0);

// Raises the player's VIP rank to that of their points. An update of the master data may have lowered the points
// needed.
void UpdateVipRank(Request& request);
// Raises each job's experience to what its level needs. An update of the master data may have raised that.
void UpdateJobExp(Request& request);

void TakeItem(Request& request, uint32_t itemId, uint64_t quantity);
// These two refuse what is locked, in a deck or attached to equipment. The runes of a taken piece stay with the player.
puser::Equipment TakeEquipment(Request& request, uint64_t id);
puser::Rune TakeRune(Request& request, uint64_t id);

// Puts a reward into the inventory, even into a full one, and returns it for the reply's list.
proto::RewardInfo Grant(Request& request, const proto::RewardInfo& reward);
proto::RewardInfo Grant(Request& request, proto::RewardItemCategory::Enum kind, uint64_t quantity, uint32_t id = 0);

// Returns the rewards of a master reward group. Of its rows with a weight, one is drawn.
std::vector<proto::RewardInfo> DrawRewards(Request& request, uint32_t rewardGroupId);
// Draws the rewards of a group, grants them, and adds them to the list `received` of a reply.
void GrantGroup(Request& request, uint32_t rewardGroupId,
                google::protobuf::RepeatedPtrField<proto::RewardInfo>* received = nullptr);

// Extends a boost that still runs. Some boosts act for all members of the player's guild.
void StartBoost(Request& request, uint32_t boostId, uint32_t times);
// Applies the player's running boosts to a price or a reward.
uint32_t Boosted(Request& request, proto::BoostSourceMain::Enum source, uint32_t value);

}  // namespace world
