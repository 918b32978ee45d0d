#include "features/goals/missions/mission_scenes.h"
#include "gallery/gallery.h"
#include "support/world_clock.h"

TEST_F(Gallery, MissionTabs) {
  support::SetTimeOfDay(world, {12, 0, 0}, 9);  // a weekend on which daily missions give double rewards
  goals::SetCounter(*this, proto::ConditionTypeID::StageClear, 2);
  goals::SetCounter(*this, proto::ConditionTypeID::EquipmentLevelUp, 1);
  world.Player().Merge("proto.StoredData { daily_mission { list { key: 1 value { mission_id: 1 complete: 1 day: '" +
                       goals::HoursAgo(*this, 4) + "' } } } }");
  Open("mission");
  Look("event");
  for (const std::string tab : {"Daily", "Important", "Advertising"}) {
    Press(tab + "Tab/buttonTab");
    Look(tab);
  }
}

TEST_F(Gallery, MissionsOfAGuild) {
  JoinGuild();
  Open("mission");
  Press("GuildPersonalTab/buttonTab");
  Press("Cell0/selectedRoot/buttons/choices/acceptBtn");
  Look("personal");
  Press("GuildSharedTab/buttonTab");
  Press("missionListDialogButton");
  Look("list");
  Press("Cell0/selectedRoot/buttons/choices/acceptBtn");
  Look("shared");
}

TEST_F(Gallery, MissionDialogOverTheHub) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  Press("buttonImportantMission/button");
  Look();
}
