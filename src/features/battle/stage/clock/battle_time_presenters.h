// Each function updates a clock until its result is disposed.

#pragma once

#include <cstdint>

#include "engine/rx/disposable.h"

namespace battle {

class BattleBasicTimeLimitView;
class BattleFieldData;
class BattleTimeElapsedView;

struct BattleTimeLimitUIPresenter {
  // Counts down the total time of the battle. `limitTime` is in seconds.
  static rx::Disposable CreateFromLimitTime(BattleBasicTimeLimitView& view, float limitTime, BattleFieldData& field);
  // Counts down to a Unix time of the server's clock.
  static rx::Disposable CreateFromCloseTs(BattleBasicTimeLimitView& view, int64_t closeTs);
};

struct BattleTimeElapsedUIPresenter {
  static rx::Disposable CreateFromTotalTime(BattleTimeElapsedView& view, BattleFieldData& field);
};

}  // namespace battle
