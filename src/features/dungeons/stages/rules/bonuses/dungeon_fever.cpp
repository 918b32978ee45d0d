#include "features/dungeons/stages/rules/bonuses/dungeon_fever.h"

#include "master/master_util.h"

namespace dungeons {

DungeonFever DungeonFever::OfTreasureDungeon() {
  const auto between = [](std::string_view startKey, std::string_view endKey) {
    return DailyHours::Parse(master::MasterUtil::GetConstantValue<std::string>(startKey),
                             master::MasterUtil::GetConstantValue<std::string>(endKey));
  };
  const DailyHours hours[] = {between("treasure_fv_time_1_start", "treasure_fv_time_1_end"),
                              between("treasure_fv_time_2_start", "treasure_fv_time_2_end"),
                              between("treasure_fv_time_3_start", "treasure_fv_time_3_end")};
  const auto thousandths = master::MasterUtil::GetConstantValue<int32_t>("treasure_fv_rate");
  return {DungeonTimer(hours), static_cast<float>(thousandths) / 1000};
}

}  // namespace dungeons
