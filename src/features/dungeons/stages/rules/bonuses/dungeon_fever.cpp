/*
 * Builds the treasure dungeon's fever from master constants: three pairs of start and end texts
 * are parsed into the timer's daily hours, and one integer becomes the multiplier.
 */
#include "features/dungeons/stages/rules/bonuses/dungeon_fever.h"

#include "master/master_util.h"
#include "schema/each_row.h"

namespace dungeons {

DungeonFever DungeonFever::OfTreasureDungeon() {
  constexpr std::pair<const char*, const char*> kHours[] = {{"treasure_fv_time_1_start", "treasure_fv_time_1_end"},
                                                            {"treasure_fv_time_2_start", "treasure_fv_time_2_end"},
                                                            {"treasure_fv_time_3_start", "treasure_fv_time_3_end"}};
  const std::vector<DailyHours> hours = schema::MakeEach(kHours, [](const auto& keys) {
    return DailyHours::Parse(master::MasterUtil::GetConstantValue<std::string>(keys.first),
                             master::MasterUtil::GetConstantValue<std::string>(keys.second));
  });
  const auto thousandths = master::MasterUtil::GetConstantValue<int32_t>("treasure_fv_rate");
  // The constant is in thousandths, so 1500 gives 1.5; casting before the division keeps the
  // fraction. A constant of 0 makes IsShowBonusRate false.
  return {DungeonTimer(hours), static_cast<float>(thousandths) / 1000};
}

}  // namespace dungeons
