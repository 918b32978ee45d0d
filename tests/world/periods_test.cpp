// Tests of the rewards that players get once a season, an event or a week is over.

#include <map>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/singleton.h"
#include "engine/text/format.h"
#include "net/api/battle_api.h"
#include "net/api/bonus_api.h"
#include "net/api/guild_api.h"
#include "pmisc/gvg.pb.h"
#include "proto/gvg.pb.h"
#include "proto/reward.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/conditions.h"
#include "world/find_or_add.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/gve.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/handlers/social/ranking_prizes.h"
#include "world/ranking_points.h"
#include "world/routes.h"
#include "world/season_missions.h"

namespace world {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Key;
using testing::Not;
using testing::StartsWith;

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
  pmisc::Gve& ContestEntryOf(uint64_t guildId) {
    return FindOrAdd(*world.Shared().Get<pmisc::GveList>().mutable_list(), guildId, &pmisc::Gve::guild_id,
                     &pmisc::Gve::set_guild_id);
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
  ContestEntryOf(owls).set_assult_bust_cnt(3);
  ReturnAfterDays(0);
  EXPECT_NE(ContestEntryOf(owls).gve_id(), 0u);
  EXPECT_EQ(ContestEntryOf(owls).assult_bust_cnt(), 3u);
  ReturnAfterDays(6);
  EXPECT_NE(ContestEntryOf(owls).gve_id(), 0u) << "its results are shown until the next contest";
  ReturnAfterDays(-6);  // the same dates again, as after the world's next start
  EXPECT_EQ(ContestEntryOf(owls).gve_id(), 0u);
  EXPECT_EQ(ContestEntryOf(owls).assult_bust_cnt(), 0u);
  EXPECT_NE(ContestEntryOf(1).gve_id(), 0u) << "its bots come each day";
}

TEST_F(Periods, LoneMemberEntersContestWithoutBonus) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  const uint64_t owls = Stored().guild_info().guild_id();
  world.Edit(Stored().player().id(), [](Request& request) {
    Contribution(request, request.PlayerId()).set_login_reward_received_at(request.Date());
  });
  for (const char* day : {"the bonus was received in another guild", "nobody was there yesterday"}) {
    ContestEntryOf(owls).set_gve_id(0);
    scene::Transition::Jump("guild_joined_top");
    Settle();
    EXPECT_NE(ContestEntryOf(owls).gve_id(), 0u) << day;
    PassDays(2);
  }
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

// A player's visits to a world in which seasons, events and contests follow the calendar. All begin on the first
// Monday.
class Calendar {
 public:
  Calendar() {
    constexpr int kDays = 28;
    const engine::DateTime first(2024, 1, 1);
    const int rounds = (app::AppDateTime::FromUnixTime(world.UnixNow()) - first).Days() / kDays;
    monday = first.AddDays(kDays * (rounds + 2));
    world.AddPlayer(sample::kMira);
    world.Player(sample::kMira).Merge("proto.StoredData { guild_info { guild_id: 1 } }");
    world.Edit(sample::kMira, [](Request& request) { SkipContestRounds(request, sample::kMira); });
  }
  ~Calendar() { app::Hanger::ResetProcessState(); }

  // Sets the clock to a time after the first Monday, as it is in a time zone.
  void GoTo(int day, double hour, double timeZone = 9) {
    app::AppDateTime::SetTimeZone(timeZone);
    world.SetUnixNow(app::AppDateTime::ToUnixTime(monday.AddDays(day).AddHours(hour)));
    world.Step(0);  // reads the tables of that day
  }
  // Receives what is due, and earns something in every event. Returns the titles of the presents.
  std::vector<std::string> Visit() {
    std::vector<std::string> titles;
    world.Edit(sample::kMira, [&titles](Request& request) {
      PayEndedRankings(request);
      Contribution(request, sample::kMira).set_updated_point_at(request.Date());
      Contribution(request, sample::kMira).set_weekly_point(150);
      EarnRankingPoints(request.RecordsOf(sample::kMira), 25001, 900);
      request.Data().mutable_arena()->set_total_point(request.Data().arena().total_point() + 10);
      auto& time = (*request.Data().mutable_contents_clear_ancient_tower_ex()->mutable_list())["3230001"];
      time.set_stage_id(3230001);
      time.set_fastest_clear_time(30000);
      auto& hunt = *request.Shared<pmisc::GveMemberHistoryList>().add_list();
      hunt.set_guild_id(request.Data().guild_info().guild_id());
      hunt.set_player_id(sample::kMira);
      hunt.set_round(static_cast<uint32_t>(std::stoul(request.Now().ToString("yyyyMMdd"))));
      hunt.set_ep(500);
      SeasonRecord(request, 1).set_exp(500);
      CountCondition(request, proto::ConditionTypeID::GachaCount, 10);
      request.Player().set_last_login_at(request.Date());
      for (const auto& present : request.Private<proto::PresentBoxList>().list())
        titles.push_back(present.box_info().present_title());
      request.Private<proto::PresentBoxList>().Clear();
    });
    return titles;
  }

  GameWorld world{{.followsCalendar = true}};

 private:
  engine::DateTime monday;
};

struct PlannedVisit {
  int day;
  double hour = 12;
};

// Counts the presents of a player whose world is in another time zone between the first and the last visit.
std::map<std::string, int> PresentsOf(const std::vector<PlannedVisit>& visits, double shift) {
  Calendar calendar;
  std::map<std::string, int> presents;
  for (size_t i = 0; i < visits.size(); ++i) {
    const bool isAway = i > 0 && i + 1 < visits.size();
    calendar.GoTo(visits[i].day, visits[i].hour, 9 + (isAway ? shift : 0));
    for (const auto& title : calendar.Visit()) ++presents[title];
  }
  return presents;
}

TEST(PeriodsInTimeZones, EverythingDueIsPaidOnce) {
  // The contest ends on the second Monday, at half past ten in the evening.
  const struct {
    const char* name;
    std::vector<PlannedVisit> visits;
    std::vector<double> shifts;
  } plans[] = {{"the contest has ended meanwhile", {{3}, {8}, {29}}, {-2, -1, 1, 2}},
               {"the contest still runs", {{3}, {7}, {8}, {29}}, {-2, 2}},
               {"the next contest runs", {{3}, {15}, {29}}, {-2, 2}},
               {"the last visit was on the first morning of an event", {{14, 4.2}, {22}, {29}}, {-1}}};
  std::map<std::string, int> all;
  for (const auto& plan : plans) {
    const auto usual = PresentsOf(plan.visits, 0);
    all.insert(usual.begin(), usual.end());
    for (const double shift : plan.shifts)
      EXPECT_EQ(PresentsOf(plan.visits, shift), usual) << plan.name << ", " << shift;
  }
  for (const char* title : {"Time attack: place", "Risk event: place", "Arena season: place", "Guild contest: place",
                            "Guild contest: your guild's place", "From the guild contest", "From the last event",
                            "From the last season", "For what you gave your guild in a week"})
    EXPECT_THAT(all, Contains(Key(StartsWith(title))));
}

TEST(PeriodsInTimeZones, BattleFieldsAreSettledOnce) {
  for (const int shift : {-2, 2}) {
    Calendar calendar;
    const auto wars = [&calendar] {
      calendar.world.Edit(0, [](Request& request) { SettleBids(request); });
      return calendar.world.Shared().Get<proto::GvgHistoryList>().list_size();
    };
    calendar.GoTo(0, 12);
    const int before = wars();
    calendar.GoTo(6, 0);  // the battles have just ended
    const int after = wars();
    EXPECT_GT(after, before);
    calendar.GoTo(7, 12, 9 + shift);
    EXPECT_EQ(wars(), after) << shift;
  }
}

// Nobody comes between the end of one contest and that of the next one.
TEST(PeriodsInTimeZones, GuildIsNotPaidForContestWithoutEntry) {
  constexpr uint64_t kOwls = 77;
  Calendar calendar;
  calendar.world.Shared().Merge(
      "proto.GuildSummaryList { guilds { guild_id: 77 name: 'Owls' lv: 1 member_count: 1 } }");
  calendar.world.Player(sample::kMira).Get<proto::StoredData>().mutable_guild_info()->set_guild_id(kOwls);
  const auto presentsOn = [&calendar](int day) {
    calendar.GoTo(day, 12);
    calendar.Visit();
    calendar.world.Edit(sample::kMira, [](Request& request) { Routes::Find("/gve/top")->handle(request); });
    return calendar.Visit();
  };
  presentsOn(3);
  calendar.world.Edit(sample::kMira, [](Request& request) { EnterContest(request, kOwls); });
  EXPECT_THAT(presentsOn(4), Contains("From the guild contest"));
  presentsOn(9);
  EXPECT_THAT(presentsOn(23), Not(Contains("From the guild contest")));
}

}  // namespace
}  // namespace world
