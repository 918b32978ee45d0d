// How the days after the first one begin: with few windows, each of them true for this player.

#include "support/journey_test.h"
#include "support/kept_journey.h"
#include "world/request.h"

namespace {

constexpr int kMostWindows = 3;  // the news, a login bonus and one about the room

struct Morning : support::KeptJourney {
  Morning(const support::TemporaryFolder& kept, int day, const std::string& additions = "")
      : KeptJourney(kept.path,
                    {.secondsLater = int64_t{24 * 3600} * day, .followsCalendar = true, .additions = additions}) {
    player.sees = [this](const journey::Sight& sight) {
      if (sight.screen == "arrival") windows.push_back(testing::PrintToString(journey::VisibleTexts()));
      introductions += sight.screen == "guest";
    };
  }

  void ExpectFewWindows() const {
    EXPECT_LE(windows.size(), kMostWindows) << testing::PrintToString(windows);
    EXPECT_LE(introductions, 1);
  }
  proto::StoredData& Stored() { return world.Player().Get<proto::StoredData>(); }

  std::vector<std::string> windows;
  int introductions = 0;
};

// A first day that has led to the player's own room, where a candle burns.
void FurnishRoom(world::Request& request) {
  auto& data = request.Data();
  (*data.mutable_contents()->mutable_list())[1].set_stage_id(211001);
  for (const uint32_t announced : {11, 21, 52, 53}) {
    auto& tutorial = (*data.mutable_functional_tutorial()->mutable_list())[announced];
    tutorial.set_function_id(announced);
    tutorial.set_step(7);
  }
  auto& teaSet = (*data.mutable_roriz_item_area()->mutable_list())[1 << 16 | 101];
  teaSet.set_room_number(1);
  teaSet.set_roriz_item_area_id(101);
  teaSet.set_item_id(36001);
}

void LightCandle(world::Request& request) {
  auto& light = request.Data().mutable_roriz_ap()->mutable_list()->at(1);
  light.set_item_id(34001);
  light.set_ap(30);
  light.set_next_lottery_at(request.Date(120));
}

TEST(NextDays, NewPlayersHaveOneCalendarAtATime) {
  const support::TemporaryFolder kept;
  for (uint32_t day = 0; day < 9; ++day) {
    SCOPED_TRACE("day " + std::to_string(day + 1));
    Morning morning(kept, int(day));
    morning.world.StartWithoutPlayers();
    morning.player.WalkHome();
    morning.ExpectFewWindows();

    const auto& calendars = morning.Stored().login_bonus().list();
    EXPECT_EQ(calendars.at(1).sequence(), day + 1) << "the daily bonus goes on while the first week's is shown";
    EXPECT_EQ(calendars.at(2).sequence(), std::min(day + 1, 7u));
    EXPECT_EQ(std::ranges::count(morning.world.Server().Calls(), "/loginbonus/receive", &loopback::HttpCall::path), 1);
    if (day == 0) {
      morning.world.Edit(world::Database::kFirstAccount, FurnishRoom);
      scene::Transition::Jump("field_normal");  // players come home to see their room, and what else has opened
      morning.player.CloseArrivals();
    }
    morning.world.Edit(world::Database::kFirstAccount, LightCandle);
  }
}

TEST(NextDays, SeasonedPlayersHaveOneIntroduction) {
  const support::TemporaryFolder kept;
  for (int day = 0; day < 3; ++day) {
    SCOPED_TRACE("day " + std::to_string(day + 1));
    Morning morning(kept, day, "data/world/seasoned");
    morning.player.WalkHome();
    morning.ExpectFewWindows();
  }
}

}  // namespace
