#include "features/goals/events/rules/roll_rules.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "master/master_util.h"
#include "pmaster/event.pb.h"
#include "puser/mission.pb.h"

namespace goals {
namespace {

uint32_t RollsLeft(const RollRules& rules, const RollProgress& progress) {
  if (!rules.maxRolls) return std::numeric_limits<uint32_t>::max();
  return *rules.maxRolls - std::min(*rules.maxRolls, progress.totalRolls);
}

template <class Row>
RollRules ReadRules(const Row& row, std::string_view multiRollConstant) {
  return {.maxRolls = row.max_try_count(),
          .freeRollsADay = row.free_count(),
          .itemId = row.event_item_id(),
          .itemsPerRoll = row.require_item_count(),
          .multiRollLimit = master::MasterUtil::GetConstantValue<uint32_t>(multiRollConstant)};
}

}  // namespace

RollRules RollRules::Of(const pmaster::EventSugoroku& row) { return ReadRules(row, "sugoroku_trycount_limit_value"); }

RollRules RollRules::Of(const pmaster::EventRoulette& row) {
  RollRules rules = ReadRules(row, "roulette_trycount_limit_value");
  if (row.max_try_count() == 0) rules.maxRolls.reset();
  return rules;
}

template <class Record>
RollProgress RollProgress::Of(const RollRules& rules, const Record* record, uint32_t ownedItems, engine::DateTime now) {
  if (!record) return {.ownedItems = ownedItems};
  // The record contains the free rolls that were left after the last roll. They are restored on the next game day.
  const auto last = app::AppDateTime::TryParseDateTime(record->last_play_at());
  const bool isOfToday = last && now < app::Appdate(*last).AddDays(1);
  const uint32_t left = std::min(record->free_play_count(), rules.freeRollsADay);
  return {.totalRolls = record->total_play_count(),
          .usedFreeRolls = isOfToday ? rules.freeRollsADay - left : 0,
          .ownedItems = ownedItems,
          .position = record->position(),
          .laps = record->lap_count()};
}
template RollProgress RollProgress::Of(const RollRules&, const puser::EventSugoroku*, uint32_t, engine::DateTime);
template RollProgress RollProgress::Of(const RollRules&, const puser::EventRoulette*, uint32_t, engine::DateTime);

uint32_t FreeRollsLeft(const RollRules& rules, const RollProgress& progress) {
  return rules.freeRollsADay - std::min(rules.freeRollsADay, progress.usedFreeRolls);
}

bool CanRoll(const RollRules& rules, const RollProgress& progress) {
  const bool isPaidFor = FreeRollsLeft(rules, progress) > 0 || progress.ownedItems >= rules.itemsPerRoll;
  return isPaidFor && RollsLeft(rules, progress) > 0;
}

uint32_t MultiRollCount(const RollRules& rules, const RollProgress& progress) {
  if (FreeRollsLeft(rules, progress) > 0 || rules.itemsPerRoll == 0) return 0;
  return std::min({rules.multiRollLimit, RollsLeft(rules, progress), progress.ownedItems / rules.itemsPerRoll});
}

}  // namespace goals
