// Each shows a clock and keeps it running until its result is disposed.

#pragma once

#include <cstdint>

#include "engine/rx/disposable.h"

namespace battle {

class BattleBasicTimeLimitView;
class BattleFieldData;
class BattleTimeElapsedView;

struct BattleTimeLimitUIPresenter {
  // Seconds of the battle's total time.
  static rx::Disposable CreateFromLimitTime(BattleBasicTimeLimitView& view, float limitTime, BattleFieldData& field);
  // Until a Unix time on the server's clock.
  static rx::Disposable CreateFromCloseTs(BattleBasicTimeLimitView& view, int64_t closeTs);
};

struct BattleTimeElapsedUIPresenter {
  static rx::Disposable CreateFromTotalTime(BattleTimeElapsedView& view, BattleFieldData& field);
};

}  // namespace battle
