// Rewards and records of modes with rules of their own.

#pragma once

#include "master/look_up.h"
#include "proto/battle_result.pb.h"
#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

class Fight;
struct RewardRates;

// The stages whose rewards are paid after a win on this one: usually itself. In the hero dungeon, all stages of a
// difficulty are paid after the last one, and none before.
master::List<pmaster::Stage> FinishedRun(const pmaster::Stage& stage);

// Whether the battle pays rewards. In the hero dungeon that takes one of the player's rights.
bool HasRewardRight(Request& request, const pmaster::Stage& stage);
bool TakeRewardRight(Request& request, const pmaster::Stage& stage);

// Call it after all other rewards. It settles the treasure dungeon's coins and records, the abyss's fever, the guild
// contest's points and an area's risk.
void SettleMode(Request& request, const Fight& fight, const RewardRates& rates, proto::BattleClear& clear);

bool HasRisk(const pmaster::Stage& stage);  // in the risk dungeons
// The player's current risk in the stage's area; 0 outside the risk dungeons.
uint32_t RiskOf(const proto::StoredData& player, const pmaster::Stage& stage);
uint32_t StageSequenceByRisk(const pmaster::Stage& stage, uint32_t risk);

uint32_t FastestClearTime(Request& request, const pmaster::Stage& stage);  // in milliseconds; 0 without a time attack

int32_t AbyssFeverLeft(Request& request);  // seconds left today

// The coins that a skipped treasure battle pays: those of the best result, with a fever's and a campaign's bonus.
uint64_t GrantBestTreasure(Request& request, const pmaster::Stage& stage);

}  // namespace world
