/*
 * Counts the tries of the weekday dungeon. IsSpecial compares the area's own day with today's and
 * picks the rule: today's area falls back on DungeonChallengeRights, while the others draw on one
 * pool of special tries. SumOfToday derives that pool from the stored records, so there is no
 * separate counter to keep in step.
 */
#include "features/dungeons/modes/rules/dungeon_week_monster_challenge_rights.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_contents.pb.h"

namespace dungeons {

engine::DayOfWeek GetTargetDayOfWeek(const pmaster::Area& area) {
  if (const auto day = DungeonLimitWeekday(area.weekday()).FirstPlayableDay()) return *day;
  throw engine::ArgumentError(engine::Format("Area {0} is closed on all weekdays.", area.id()), "area");
}

bool IsWeekMonsterStageCleared(uint32_t stageId) {
  // The mere presence of a record means cleared; its contents aren't looked at.
  return app::StoredContext::Instance().Get<proto::StoredContentsWeekMonster>().contains(stageId);
}

DungeonWeekMonsterChallengeRights::DungeonWeekMonsterChallengeRights(const app::StoredContext& stored,
                                                                     const pmaster::Contents& contents,
                                                                     const pmaster::Stage& stage)
    : DungeonChallengeRights(stored, contents, stage), dayOfWeek(GetTargetDayOfWeek(*master::FindArea(stage))) {
  advertisementType = proto::AdvertisingType::DungeonWeekMonster;
}

bool DungeonWeekMonsterChallengeRights::IsSpecial() const {
  return DungeonDate(app::AppDateTime::Now(), resetTime).DayOfWeek() != dayOfWeek;
}

int32_t DungeonWeekMonsterChallengeRights::CurrentCount() const {
  if (!IsSpecial()) return DungeonChallengeRights::CurrentCount();
  // With 3 special tries bought today and 2 used in all areas, 1 is left. An area whose own limit
  // is used up gives 0 even so, which is why the limit is asked first.
  if (CurrentPurchasableCount() <= 0) return 0;
  return SpecialPurchasedCount() - SumOfToday(&puser::ContentsCondition::special_challenge_count);
}

// The limit on special tries counts the tries used in one area, not the tries bought.
int32_t DungeonWeekMonsterChallengeRights::CurrentPurchasableCount() const {
  if (!IsSpecial()) return DungeonChallengeRights::CurrentPurchasableCount();
  return contents.special_challenge_max_num() - static_cast<int32_t>(Used().special_challenge_count());
}

bool DungeonWeekMonsterChallengeRights::SkipIsEnabled() const {
  return master::StageSkipMaster::FindByStageId(StageId());
}

int32_t DungeonWeekMonsterChallengeRights::SpecialPurchasedCount() const {
  return SumOfToday(&puser::ContentsCondition::special_challenge_purchase_count);
}

DungeonChallengeRights::CostPtr DungeonWeekMonsterChallengeRights::SpecialCost() const {
  // Purchases in all areas count: after 2 today, the cost of the third is looked up, whichever
  // areas they were made in.
  return FindChallengeCost(contents.special_cost_group_id(), SpecialPurchasedCount() + 1);
}

int32_t DungeonWeekMonsterChallengeRights::SumOfToday(uint32_t (puser::ContentsCondition::*count)() const) const {
  uint32_t sum = 0;
  for (const auto& [id, record] : stored.Get<proto::StoredContentsCondition>()) {
    // Records that aren't current may still hold old counters and must not be added. There is no
    // filter by area here, since the pool is shared.
    if (IsCurrent(*record)) sum += (*record.*count)();
  }
  return static_cast<int32_t>(sum);
}

}  // namespace dungeons
