// What multiplies a player's rewards now: the party, the castle, VIP, accessories, the abyss's fever and campaigns.

#pragma once

#include "master/queries/boosts.h"
#include "proto/common.pb.h"
#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

// 1 is what the tables say.
struct RewardRates {
  double items = 1;
  double dodo = 1;
  double exp = 1;
  double animas = 1;                // their tokens
  master::BoostRate campaign = {};  // on a stage's rewards, as its screen shows them
};

// For a battle on that stage, which so many players have won together.
RewardRates RewardRatesOf(Request& request, const pmaster::Stage& stage, int partySize = 1);
// For sweeping that floor of the tower.
RewardRates SweepRatesOf(Request& request, const pmaster::Stage& floor);

// Of experience and coins.
uint32_t Multiplied(uint64_t quantity, double rate);
// What is left over becomes a chance: a tenth more of one item is a second one in every tenth battle.
uint32_t MultipliedItems(Request& request, uint64_t quantity, double rate);

// Draws one of a stage's reward groups, and grants it with those rates. Equipment, runes and orbs don't multiply.
// Returns how many rewards had no room and went into the present box.
uint32_t GrantStageRewards(Request& request, const RewardRates& rates, uint32_t rewardGroupId,
                           google::protobuf::RepeatedPtrField<proto::RewardInfo>* received);

}  // namespace world
