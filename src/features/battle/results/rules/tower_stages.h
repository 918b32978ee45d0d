// The stages that a tower's result offers to enter. An invalid EntryStage means none.

#pragma once

#include "features/battle/entry/rules/entry_data.h"

namespace battle {

struct BattleResultModel;

// The floor above, while the player has a try left; in the extra towers only while that is a free one.
EntryStage NextTowerStage(const BattleResultModel& model);
// The same floor, in a time attack.
EntryStage RetryTowerStage(const BattleResultModel& model);

}  // namespace battle
