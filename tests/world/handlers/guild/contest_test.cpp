#include "world/handlers/guild/contest.h"

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "engine/loop/frame_loop.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "pmisc/guild.pb.h"
#include "pmisc/gvg.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/reward.pb.h"
#include "proto/stored_data.pb.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/game_world.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/gve.h"
#include "world/handlers/social/ranking_prizes.h"
#include "world/people.h"
#include "world/referee/background_runs.h"
#include "world/referee/fight.h"
#include "world/routes.h"

namespace world {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

constexpr uint64_t kLanterns = 1, kEmbers = 2, kLongTable = 3;
constexpr uint64_t kTomas = 8, kEnna = 9;
constexpr uint32_t kStage = 3180101;     // "The ditch"
constexpr double kPointsOfAMinute = 30;  // of a guild, as the clock runs on

// Mira is in the guild Lantern Watch, Tomas in the Crown of Embers, and Enna in none. On the first day of the test
// their guilds fight the third of seven rounds.
struct GuildContest : testing::Test {
  GuildContest() {
    GoTo(0, {12, 0, 0});
    for (const auto& [id, guildId] : {std::pair(sample::kMira, kLanterns), {kTomas, kEmbers}, {kEnna, 0}}) {
      world.AddPlayer(id).Merge("proto.StoredData { guild_info { guild_id: " + std::to_string(guildId) + " } }");
      world.Edit(id, [id](Request& request) { SkipContestRounds(request, id); });
    }
  }

  void GoTo(int day, engine::TimeSpan time) {
    support::SetTimeOfDay(world, time, day - today);
    today = day;
  }
  void Earn(uint64_t playerId, uint64_t points) {
    world.Edit(playerId, [=](Request& request) {
      Contest contest(request);
      contest.AddPoints(request.Data().guild_info().guild_id(), playerId, contest.LatestRound(), points);
    });
  }
  void Leave(uint64_t playerId) {
    world.Edit(playerId, [=](Request& request) { LeaveGuild(request, playerId); });
  }
  void Enter(uint64_t playerId, uint64_t guildId) {
    world.Edit(playerId,
               [=](Request& request) { EnterGuild(request, guildId, playerId, proto::GuildMemberRole::Member); });
  }
  template <class T>
  T Ask(uint64_t playerId, const std::string& path) {
    T reply;
    world.Edit(playerId,
               [&](Request& request) { reply = static_cast<const T&>(*Routes::Find(path)->handle(request)); });
    return reply;
  }
  // Returns whether a battle of Mira's that ends now earns points.
  bool WinBattle(int64_t begunAt) {
    proto::BattleClear clear;
    world.Edit(sample::kMira, [&](Request& request) {
      Fight fight(Existing(master::Find<pmaster::Stage>(kStage)), 1);
      fight.begunAt = begunAt;
      EarnContestPoints(request, fight, clear);
    });
    return clear.has_gve_point();
  }
  uint64_t PointsOf(uint64_t guildId) {
    uint64_t points = 0;
    world.Edit(0, [&](Request& request) {
      Contest contest(request);
      points = contest.PointsOf(guildId, contest.LatestRound());
    });
    return points;
  }
  uint64_t PointsFor(uint64_t playerId) { return Ask<proto::GveTopResponse>(playerId, "/gve/top").gve_member().ep(); }
  std::vector<std::string> PresentsOf(uint64_t playerId) {
    std::vector<std::string> titles;
    for (const auto& present : world.Player(playerId).Get<proto::PresentBoxList>().list())
      titles.push_back(present.box_info().present_title());
    return titles;
  }
  std::string HistoryOf(uint64_t playerId) { return Ask<proto::GveHistory>(playerId, "/gve/history").DebugString(); }
  bool IsInRound(uint64_t playerId) {
    const bool isShown = Ask<proto::GveTopResponse>(playerId, "/gve/top").has_gve_round();
    world.Edit(playerId, [=](Request& request) { EXPECT_EQ(IsInContestRound(request), isShown); });
    return isShown;
  }
  // Founds a guild, which enters the contest.
  void Found(uint64_t playerId) {
    world.Edit(playerId, [=](Request& request) {
      const uint64_t id = request.NewId();
      auto& guild = *request.Shared<proto::GuildSummaryList>().add_guilds();
      guild.set_guild_id(id);
      guild.set_name("Owls");
      guild.set_member_max_count(10);
      EnterGuild(request, id, playerId, proto::GuildMemberRole::Master);
      EnterContest(request, id);
    });
  }
  // Everything that tells of rounds with a result.
  std::string Results() {
    std::string all;
    for (const uint64_t id : {sample::kMira, kTomas}) {
      const auto top = Ask<proto::GveTopResponse>(id, "/gve/top");
      all +=
          top.gve().DebugString() + top.gve_round().DebugString() + top.prev_gve_round().DebugString() + HistoryOf(id);
    }
    world.Edit(0, [&all](Request& request) {
      for (const bool isOfGuilds : {true, false})
        for (const auto& place : RankContest(request, isOfGuilds))
          if (place.score() != 0) all += place.DebugString();
    });
    return all;
  }

  engine::FrameLoop loop;
  GameWorld world{{}};
  int today = 0;
};

TEST_F(GuildContest, ResultsStayWhenMembersComeAndGo) {
  Earn(sample::kMira, 700);
  Earn(kTomas, 900);
  GoTo(0, {23, 0, 0});
  const auto results = Results();
  EXPECT_THAT(results, HasSubstr("is_result: 1"));

  const struct {
    const char* what;
    std::function<void()> change;
  } changes[] = {
      {"a neighbour leaves", [&] { Leave(sample::kTamsin); }},
      {"the former member helps the rival", [&] { Enter(sample::kTamsin, kEmbers); }},
      {"a neighbour joins", [&] { Enter(sample::kFenwick, kLanterns); }},
      {"a neighbour becomes stronger",
       [&] { world.Player(sample::kJuno).Get<proto::PlayerSummary>().set_power(900'000); }},
      {"a rival has another name",
       [&] { world.Edit(0, [](Request& request) { FindGuild(request, kLongTable)->set_name("The Round Table"); }); }},
      {"a new guild enters", [&] { Found(kEnna); }},
  };
  for (const auto& [what, change] : changes) {
    change();
    EXPECT_EQ(Results(), results) << what;
  }

  world.Edit(0, [](Request& request) {
    for (const uint64_t id : MemberIds(request, kLongTable)) LeaveGuild(request, id);
    EXPECT_FALSE(FindGuild(request, kLongTable));
  });
  EXPECT_THAT(HistoryOf(sample::kMira), HasSubstr("The Long Table"));
}

TEST_F(GuildContest, FormerMemberStaysInPersonalRanking) {
  Earn(sample::kMira, 1'000'000);
  Leave(sample::kMira);
  GoTo(6, {12, 0, 0});
  world.Edit(0, PayEndedRankings);
  EXPECT_THAT(PresentsOf(sample::kMira), Contains("Guild contest: place 1"));
  EXPECT_THAT(PresentsOf(sample::kMira), Not(Contains(HasSubstr("your guild's place"))));
}

TEST_F(GuildContest, GuildPrizesAreForMembersAtItsEnd) {
  world.Edit(0, PayEndedRankings);
  GoTo(6, {12, 0, 0});
  Enter(kEnna, kLanterns);
  Leave(sample::kMira);
  world.Edit(0, PayEndedRankings);
  EXPECT_THAT(PresentsOf(sample::kMira), Contains(HasSubstr("your guild's place")));
  EXPECT_THAT(PresentsOf(kEnna), Not(Contains(HasSubstr("your guild's place"))));
}

TEST_F(GuildContest, MembersArePaidForRoundsThatEndWhileTheyAreThere) {
  GoTo(0, {22, 10, 0});  // the points are being counted
  Leave(sample::kMira);
  EXPECT_THAT(PresentsOf(sample::kMira), Contains("From the guild contest"));
  Enter(sample::kMira, kEmbers);
  Enter(kEnna, kEmbers);
  const auto presents = PresentsOf(sample::kMira);
  GoTo(0, {23, 0, 0});
  for (const uint64_t id : {sample::kMira, kEnna}) Ask<proto::GveTopResponse>(id, "/gve/top");
  EXPECT_EQ(PresentsOf(sample::kMira), presents);
  EXPECT_THAT(PresentsOf(kEnna), Not(Contains("From the guild contest")));
}

TEST_F(GuildContest, NeighboursEarnPointsWhileTheyAreMembers) {
  const uint64_t before = PointsOf(kLanterns);
  Enter(sample::kFenwick, kLanterns);
  EXPECT_NEAR(PointsOf(kLanterns), before, kPointsOfAMinute);
  GoTo(0, {14, 0, 0});
  const uint64_t withFenwick = PointsOf(kLanterns);
  Leave(sample::kFenwick);
  EXPECT_NEAR(PointsOf(kLanterns), withFenwick, kPointsOfAMinute);
}

// Battles in the background are fought at any time, and some while nobody looks.
TEST_F(GuildContest, BattlesCountThatBeganInARoundWithoutResult) {
  const struct {
    const char* what;
    engine::TimeSpan begun, ended;
    bool counts;
  } cases[] = {
      {"before the round", {5, 59, 0}, {6, 1, 0}, false},    {"in it", {6, 0, 0}, {6, 1, 0}, true},
      {"over its end", {21, 59, 0}, {22, 3, 0}, true},       {"after its end", {22, 1, 0}, {22, 3, 0}, false},
      {"until its result", {21, 59, 0}, {22, 31, 0}, false},
  };
  for (const auto& c : cases) {
    GoTo(today + 1, c.begun);
    const int64_t begun = world.UnixNow();
    GoTo(today, c.ended);
    EXPECT_EQ(WinBattle(begun), c.counts) << c.what;
  }
}

TEST_F(GuildContest, BackgroundRunEarnsPointsUntilTheRoundEnds) {
  const auto run = [this] { return world.Player(sample::kMira).Get<proto::StoredData>().background_battle(); };
  const auto fightUntil = [&](engine::TimeSpan time, uint32_t battles) {
    GoTo(0, time);
    while (run().total() < battles && run().status() == "open") world.Step(0);
    return PointsFor(sample::kMira);
  };
  GoTo(0, {21, 55, 0});
  world.Edit(sample::kMira, [](Request& request) { BeginBackgroundRun(request, {.stageId = kStage, .count = 10}); });
  const uint64_t points = fightUntil({22, 0, 0}, 5);
  EXPECT_GT(points, 0u);
  EXPECT_EQ(fightUntil({22, 20, 0}, 10), points);
}

TEST_F(GuildContest, LateBattleDoesNotChangeResult) {
  GoTo(1, {5, 0, 0});
  const auto results = Results();
  GoTo(0, {21, 0, 0});  // as a battle in the background that was due while the world was closed
  EXPECT_FALSE(WinBattle(world.UnixNow()));
  GoTo(1, {5, 0, 0});
  EXPECT_EQ(Results(), results);
}

TEST_F(GuildContest, NewGuildTakesPartFromTheNextDayOn) {
  Found(kEnna);
  EXPECT_FALSE(IsInRound(kEnna));
  GoTo(1, {12, 0, 0});
  EXPECT_TRUE(IsInRound(kEnna));
  EXPECT_EQ(HistoryOf(kEnna), "");
}

TEST_F(GuildContest, FoundersSeeWhatTheyEarnedElsewhere) {
  Earn(sample::kMira, 1'000'000);
  Leave(sample::kMira);
  Found(sample::kMira);
  const auto top = Ask<proto::GveTopResponse>(sample::kMira, "/gve/top");
  EXPECT_EQ(top.gve_member().total_ep(), 1'000'000u);
  EXPECT_EQ(top.personal_rank(), 1u);
}

TEST_F(GuildContest, GuildTakesPartThoughTheClockWasAheadAtItsFounding) {
  GoTo(3, {12, 0, 0});
  Found(kEnna);
  GoTo(0, {12, 0, 0});
  EXPECT_TRUE(IsInRound(kEnna));
}

TEST_F(GuildContest, NewMemberIsToldOnlyOfRoundsSinceThen) {
  const auto isTold = [this] { return Ask<proto::GveTopResponse>(sample::kMira, "/gve/top").has_prev_gve_round(); };
  EXPECT_TRUE(isTold());
  Leave(sample::kMira);
  Enter(sample::kMira, kLanterns);
  EXPECT_FALSE(isTold());
  GoTo(1, {12, 0, 0});
  EXPECT_TRUE(isTold());
}

TEST_F(GuildContest, RoundIsFoughtThoughTheClockWasAhead) {
  const uint64_t before = PointsOf(kLanterns);
  GoTo(2, {23, 0, 0});
  Results();
  GoTo(0, {12, 0, 0});
  const auto top = Ask<proto::GveTopResponse>(sample::kMira, "/gve/top");
  EXPECT_EQ(top.gve_round().is_result(), 0u);
  EXPECT_NEAR(PointsOf(kLanterns), before, kPointsOfAMinute);
}

}  // namespace
}  // namespace world
