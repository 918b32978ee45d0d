// The stages that the player may enter from a tower's result. Returns an invalid EntryStage if there is none.

#pragma once

#include "features/battle/entry/rules/entry_data.h"

namespace battle {

struct BattleResultModel;

// The next floor, if the player has a try left. In the extra towers, it must be a free one.
EntryStage NextTowerStage(const BattleResultModel& model);
// The same floor again, after a time attack.
EntryStage RetryTowerStage(const BattleResultModel& model);

}  // namespace battle
