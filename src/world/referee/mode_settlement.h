// What a won battle changes in modes with records of their own.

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

// What is paid after a win on this stage: the stage itself; in the hero dungeon, where the stages of a difficulty are
// one run, all of them after the last and none before.
master::List<pmaster::Stage> FinishedRun(const pmaster::Stage& stage);

// Whether the battle pays rewards. In the hero dungeon that takes one of the player's rights.
bool HasRewardRight(Request& request, const pmaster::Stage& stage);
bool TakeRewardRight(Request& request, const pmaster::Stage& stage);

// After all other rewards: the treasure dungeon's coins and best results, the abyss's fever, the guild contest's
// points, and an area's risk with its rewards. Coins go where the mode's result shows them.
void SettleMode(Request& request, const Fight& fight, const RewardRates& rates, proto::BattleClear& clear);

bool HasRisk(const pmaster::Stage& stage);  // in the risk dungeons
// An area's risk as the player's record has it; 0 outside them.
uint32_t RiskOf(const proto::StoredData& player, const pmaster::Stage& stage);
uint32_t StageSequenceByRisk(const pmaster::Stage& stage, uint32_t risk);

uint32_t FastestClearTime(Request& request, const pmaster::Stage& stage);  // in milliseconds; 0 without a time attack

int32_t AbyssFeverLeft(Request& request);  // seconds of today's

// The coins that a skipped treasure battle pays: those of the best result.
uint64_t GrantBestTreasure(Request& request, const pmaster::Stage& stage);

}  // namespace world
