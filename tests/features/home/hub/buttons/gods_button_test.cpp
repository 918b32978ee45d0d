#include "app/clock/app_date_time.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/home/hub/buttons/dungeon_gods_scene_jump_button.h"
#include "support/player_data.h"
#include "ui/layout_components.h"

namespace home {
namespace {

struct GodsButton : support::PlayerDataTest {
  void PassTo(int hour, int minute) {
    app::AppDateTime::SyncServerTime(engine::DateTime(2025, 6, 10, hour, minute));
    for (const double end = loop.Time().unscaled + 1.5; loop.Time().unscaled < end;) loop.Step();
  }
};

TEST_F(GodsButton, ShowsAreaThatOpenedLast) {
  const std::string always = " open_date: '2025/01/01 00:00:00' close_date: '2026/01/01 00:00:00' } ";
  Master(support::Constant("daily_reset_time", "04:00:00") +
         "contents { id: 13 type: 13 challenge_unit: 2 free_count: 1 challenge_max_num: 1" + always +
         "area { id: 1 contents_id: 13 playable_time_group_id: 1" + always + "stage { id: 1 area_id: 1" + always +
         "area { id: 2 contents_id: 13 playable_time_group_id: 2" + always + "stage { id: 2 area_id: 2" + always +
         "playable_time { id: 1 group_id: 1 start_time: '12:00:00' end_time: '15:00:00' } "
         "playable_time { id: 2 group_id: 2 start_time: '13:00:00' end_time: '14:00:00' }");
  support::Merge(support::Set("player", "id: 7"));
  PassTo(11, 0);
  ui::RegisterLayoutComponents();
  auto& view = engine::Build<DungeonGodsSceneJumpButton>();
  const auto shownTime = [&view] {
    const bool isShown = engine::Part<engine::Button>(view, "button").Object().IsActive();
    return isShown ? engine::Part<engine::Text>(view, "remainTimeText").String() : "";
  };

  PassTo(11, 59);
  EXPECT_EQ(shownTime(), "");
  PassTo(12, 30);
  EXPECT_THAT(shownTime(), testing::StartsWith("02"));
  PassTo(13, 30);
  EXPECT_THAT(shownTime(), testing::StartsWith("00"));
  PassTo(15, 1);
  EXPECT_EQ(shownTime(), "");
}

}  // namespace
}  // namespace home
