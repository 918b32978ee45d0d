// Multipliers of a player's rewards, by the party, the castle, VIP, accessories, the abyss's fever and campaigns.

#pragma once

#include "master/queries/boosts.h"
#include "proto/common.pb.h"
#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

// 1 pays exactly what the tables say.
struct RewardRates {
  double items = 1;
  double dodo = 1;
  double exp = 1;
  double animas = 1;                // their tokens
  master::BoostRate campaign = {};  // on a stage's rewards, as its screen shows them
};

// Rates for a battle on that stage, won by a party of that size.
RewardRates RewardRatesOf(Request& request, const pmaster::Stage& stage, int partySize = 1);
// Rates for sweeping that floor of the tower.
RewardRates SweepRatesOf(Request& request, const pmaster::Stage& floor);

// Multiplies experience or coins.
uint32_t Multiplied(uint64_t quantity, double rate);
// Multiplies items. The fraction is a chance: 1.1 of an item are two in every tenth battle.
uint32_t MultipliedItems(Request& request, uint64_t quantity, double rate);

// Draws one of a stage's reward groups, and grants it with those rates. Equipment, runes and orbs don't multiply.
// Returns how many rewards had no room and went into the present box.
uint32_t GrantStageRewards(Request& request, const RewardRates& rates, uint32_t rewardGroupId,
                           google::protobuf::RepeatedPtrField<proto::RewardInfo>* received);

}  // namespace world
