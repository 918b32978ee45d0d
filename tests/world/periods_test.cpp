// Tests of the rewards that players get once a season, an event or a week is over.

#include "engine/text/format.h"
#include "net/api/battle_api.h"
#include "net/api/bonus_api.h"
#include "net/api/guild_api.h"
#include "pmisc/gvg.pb.h"
#include "proto/reward.pb.h"
#include "support/journey_test.h"
#include "world/handlers/guild/gve.h"

namespace world {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct Periods : support::JourneyTest {
  void PassDays(int days) { world.SetUnixNow(world.UnixNow() + days * 86'400); }
  std::vector<std::string> ReturnAfterDays(int days) {
    PassDays(days);
    return PresentsAfter(net::FieldApi::RequestFiledPlayerDetailsAsync({}));
  }
  // Returns the titles of the presents that arrive with a request.
  template <class Call>
  std::vector<std::string> PresentsAfter(Call request) {
    world.Player().Get<proto::PresentBoxList>().Clear();
    Await(std::move(request));
    std::vector<std::string> titles;
    for (const auto& present : world.Player().Get<proto::PresentBoxList>().list())
      titles.push_back(present.box_info().present_title());
    return titles;
  }
};

TEST_F(Periods, RankingRewardsArePaidOnce) {
  ChangePlayer(
      "guild_info { guild_id: 1 } contents_clear_ancient_tower_ex { list { key: '3230001' value { "
      "stage_id: 3230001 fastest_clear_time: 30000 } } }");
  world.Player().Merge("proto.RankingList { list { target: 25001 score: 900 } }");
  LogIn();
  EXPECT_THAT(ReturnAfterDays(0), Not(Contains(HasSubstr("place"))));

  const auto afterEvents = ReturnAfterDays(6);
  for (const char* ranking : {"Time attack: place ", "Risk event: place ", "Guild contest: your guild's place "})
    EXPECT_THAT(afterEvents, Contains(HasSubstr(ranking)));
  const auto afterSeason = ReturnAfterDays(14);
  EXPECT_THAT(afterSeason, Contains(HasSubstr("Arena season: place ")));
  EXPECT_THAT(afterSeason, Not(Contains(HasSubstr("Time attack"))));
  EXPECT_THAT(ReturnAfterDays(14), Not(Contains(HasSubstr("place")))) << "she hasn't fought in that season";
}

TEST_F(Periods, OperatorMessageDisappearsAtItsClosingDate) {
  LogIn();
  const auto isOffered = [this] {
    scene::Transition::Jump("field_normal");
    Settle();
    player.CloseArrivalDialogs();
    return journey::FindTouchable("buttonDirectMessage/button") != nullptr;
  };
  EXPECT_TRUE(isOffered());
  PassDays(30);
  EXPECT_FALSE(isOffered());
}

TEST_F(Periods, GuildContestIsPaidAfterItsScheduleIsGone) {
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  ReturnAfterDays(0);
  const auto afterContest = ReturnAfterDays(12);
  EXPECT_THAT(afterContest, Contains(HasSubstr("Guild contest: your guild's place ")));
  EXPECT_THAT(afterContest, Contains("From the guild contest")) << "for its last rounds";
}

TEST_F(Periods, GuildEntersEachContestAnew) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  const uint64_t owls = Stored().guild_info().guild_id();
  world.Edit(Stored().player().id(), [owls](Request& request) { EnterContest(request, owls); });
  const auto entryOf = [&](uint64_t guildId) -> pmisc::Gve& {
    auto& entries = *world.Shared().Get<pmisc::GveList>().mutable_list();
    return *std::ranges::find(entries, guildId, &pmisc::Gve::guild_id);
  };
  entryOf(owls).set_assult_bust_cnt(3);
  ReturnAfterDays(0);
  EXPECT_NE(entryOf(owls).gve_id(), 0u);
  EXPECT_EQ(entryOf(owls).assult_bust_cnt(), 3u);
  ReturnAfterDays(6);
  EXPECT_NE(entryOf(owls).gve_id(), 0u) << "its results are shown until the next contest";
  ReturnAfterDays(-6);  // the same dates again, as after the world's next start
  EXPECT_EQ(entryOf(owls).gve_id(), 0u);
  EXPECT_EQ(entryOf(owls).assult_bust_cnt(), 0u);
  EXPECT_NE(entryOf(1).gve_id(), 0u) << "its bots come each day";
}

TEST_F(Periods, RepeatedTimeAttackForgetsEarlierTimes) {
  ChangePlayer(
      "contents_clear_ancient_tower_ex { list { key: '3230001' value { stage_id: 3230001 fastest_clear_time: 30000 } "
      "} }");
  LogIn();
  ReturnAfterDays(0);
  const auto time = [this] {
    return Stored().contents_clear_ancient_tower_ex().list().at("3230001").fastest_clear_time();
  };
  EXPECT_THAT(ReturnAfterDays(6), Contains(HasSubstr("Time attack")));
  EXPECT_EQ(time(), 30000u) << "until the next one, players see how they did";
  ReturnAfterDays(-6);  // the attack is repeated with the same dates
  EXPECT_EQ(time(), 0u);
  EXPECT_THAT(ReturnAfterDays(6), Not(Contains(HasSubstr("Time attack"))));
}

TEST_F(Periods, LeavingAGuildPaysTheLastWeekFirst) {
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  world.Player().Merge(engine::Format("pmisc.GuildMember {{ weekly_point: 150 updated_point_at: '{0}' }}",
                                      engine::ToString(world.UnixNow(), "X")));
  ReturnAfterDays(0);
  PassDays(7);
  EXPECT_THAT(PresentsAfter(net::GuildMemberApi::LeaveAsync()), Contains("For what you gave your guild in a week"));
}

TEST_F(Periods, WeeklyContributionIsPaidToAllMembers) {
  constexpr uint64_t kOther = 8;
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  world.AddPlayer(kOther);
  world.Player().Merge(engine::Format("pmisc.GuildMember {{ weekly_point: 150 updated_point_at: '{0}' }}",
                                      engine::ToString(world.UnixNow(), "X")));
  ReturnAfterDays(0);

  const auto presents = ReturnAfterDays(7);
  EXPECT_THAT(presents, Contains("For what you gave your guild in a week"));
  EXPECT_THAT(presents, Contains("For what your guild was given in a week"));
  EXPECT_EQ(world.Player().Get<pmisc::GuildMember>().weekly_point(), 0u);
  const auto& others = world.Player(kOther).Get<proto::PresentBoxList>().list();
  EXPECT_TRUE(std::ranges::any_of(others, [](const auto& present) {
    return present.box_info().present_title() == "For what your guild was given in a week";
  }));
  EXPECT_THAT(ReturnAfterDays(1), Not(Contains(HasSubstr("in a week"))));
}

TEST_F(Periods, PaymentsGoOnAfterTheClockWasAhead) {
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  ReturnAfterDays(0);
  ReturnAfterDays(70);
  ReturnAfterDays(-70);
  world.Player().Get<pmisc::GuildMember>().set_weekly_point(150);
  EXPECT_THAT(ReturnAfterDays(7), Contains("For what you gave your guild in a week"));
}

}  // namespace
}  // namespace world
