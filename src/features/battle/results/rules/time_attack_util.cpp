/*
 * Formats times and ranks, and looks up the time-attack settings of a tower in the master data.
 * The number of decimal places from GetMinorityDigitFromContents is meant to be passed to
 * ToTimeString. Missing data is logged and replaced by a default, so a result page can still be
 * shown.
 */
#include "features/battle/results/rules/time_attack_util.h"

#include "app/text/number_text.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"

namespace battle {

std::string TimeAttackUtil::ToTimeString(int64_t milliseconds, uint32_t minorityDigit) {
  // The length includes the point: 2 places give 3 characters, and 5 places are limited to 3 and
  // give 4. For 0 places the point goes too.
  const size_t fractionLength = minorityDigit == 0 ? 0 : 1 + std::min(minorityDigit, 3u);
  // The dashes are cut to the same length as a real fraction: 2 places give "--:--.--".
  if (milliseconds <= 0) return "--:--" + std::string(".---").substr(0, fractionLength);
  const int64_t seconds = milliseconds / 1000;
  // The fraction is cut, not rounded: 61999 with 1 place has 61 seconds and the rest ".999", which
  // gives "01:01.9". Minutes go on past 59, so an hour is "60:00".
  return engine::Format("{0:00}:{1:00}{2}", seconds / 60, seconds % 60,
                        engine::Format(".{0:D3}", milliseconds % 1000).substr(0, fractionLength));
}

std::string TimeAttackUtil::ToRankString(uint32_t rank) { return rank == 0 ? "-" : app::ToCommaString(rank); }

std::string TimeAttackUtil::ToRankString(uint32_t top, uint32_t bottom) {
  return top == bottom ? app::ToCommaString(top) : app::ToCommaString(top) + " ～ " + app::ToCommaString(bottom);
}

// Needs two lookups, from the contents to the tower and from there to its ranking. Each failure
// logs the id that wasn't found.
uint32_t TimeAttackUtil::GetMinorityDigitFromContents(uint32_t contentsId, uint32_t otherwise) {
  const auto tower = master::MasterCache::GetContentsAncientTowerExByContentsId(contentsId);
  if (!tower) {
    engine::LogError(engine::Format("ContentsAncientTowerEx not found. id:{0}.", contentsId));
    return otherwise;
  }
  const auto ranking = master::Find<pmaster::ContentsRanking>(tower->contents_ranking_id());
  if (!ranking) {
    engine::LogError(engine::Format("ContentsRanking not found. id:{0}.", tower->contents_ranking_id()));
    return otherwise;
  }
  return ranking->score_decimal_place();
}

uint32_t TimeAttackUtil::GetProvisionalTime(uint32_t contentsId, uint32_t stageId) {
  const auto floor = master::MasterCache::GetAncientTowerExConfig(contentsId, stageId);
  if (floor) return floor->provisional_clear_time();
  engine::LogError(
      engine::Format("GetAncientTowerExConfig not found. contentsId:{0}, stageId:{1}.", contentsId, stageId));
  // ToTimeString shows 0 as dashes.
  return 0;
}

}  // namespace battle
