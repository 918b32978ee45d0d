// Today's area has the usual free and bought tries. The others have special tries, which are only bought and which all
// of them share.

#pragma once

#include "features/dungeons/stages/rules/start/dungeon_challenge_rights.h"

namespace pmaster {
class Area;
}

namespace dungeons {

// The area's own day: the first on which it isn't closed. ArgumentError if there is none.
engine::DayOfWeek GetTargetDayOfWeek(const pmaster::Area& area);

bool IsWeekMonsterStageCleared(uint32_t stageId);

class DungeonWeekMonsterChallengeRights : public DungeonChallengeRights {
 public:
  DungeonWeekMonsterChallengeRights(const app::StoredContext& stored, const pmaster::Contents& contents,
                                    const pmaster::Stage& stage);

  bool IsSpecial() const override;
  int32_t CurrentCount() const override;
  int32_t CurrentPurchasableCount() const override;
  bool SkipIsEnabled() const override;
  bool ChargeAndSkipIsEnabled() const override { return SkipIsEnabled() && IsWeekMonsterStageCleared(StageId()); }

 private:
  int32_t SpecialPurchasedCount() const override;
  CostPtr SpecialCost() const override;
  // Sums a counter over today's records of all areas.
  int32_t SumOfToday(uint32_t (puser::ContentsCondition::*count)() const) const;

  engine::DayOfWeek dayOfWeek;
  engine::TimeSpan resetTime = DailyResetTime();
};

}  // namespace dungeons
