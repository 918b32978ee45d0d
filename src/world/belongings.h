// What handlers do with a player's belongings. Whatever the player lacks refuses the request.

#pragma once

#include <vector>

#include "app/currency.h"
#include "proto/common.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_reward.pb.h"
#include "world/request.h"

namespace world {

// Red orbs are topped up with blue ones, and free blue orbs go before paid ones. `itemId` is for Currency::Item.
void Pay(Request& request, app::Currency currency, uint64_t amount, uint32_t itemId = 0);
// What there is of it; for red orbs, all orbs.
uint64_t HeldQuantity(Request& request, app::Currency currency, uint32_t itemId = 0);

void TakeItem(Request& request, uint32_t itemId, uint64_t quantity);
// Not what is locked, in a deck or attached. A piece's runes stay with the player.
puser::Equipment TakeEquipment(Request& request, uint64_t id);
puser::Rune TakeRune(Request& request, uint64_t id);

// Straight into the inventory, however full it is. Returns what a reply lists.
proto::RewardInfo Grant(Request& request, const proto::RewardInfo& reward);
proto::RewardInfo Grant(Request& request, proto::RewardItemCategory::Enum kind, uint64_t quantity, uint32_t id = 0);

// The rewards of a master reward group. Of rows with a weight, one is drawn.
std::vector<proto::RewardInfo> DrawRewards(Request& request, uint32_t rewardGroupId);
// Draws and grants them, and adds them to a reply's list.
void GrantGroup(Request& request, uint32_t rewardGroupId,
                google::protobuf::RepeatedPtrField<proto::RewardInfo>* received = nullptr);

// One that still runs is extended. Some act for all members of the player's guild.
void StartBoost(Request& request, uint32_t boostId, uint32_t times);
// A price or a reward as the boosts that act for the player change it.
uint32_t Boosted(Request& request, proto::BoostSourceMain::Enum source, uint32_t value);

}  // namespace world
