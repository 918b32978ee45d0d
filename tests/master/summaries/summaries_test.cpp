/*
 * Checks how player and guild summaries are fetched in batches, kept, refetched and joined to the
 * rows of other replies. A scripted server answers player lists from the ids in the request, and a
 * few master rows limit the store to three summaries and their age to 60 minutes. Each test waits
 * for a lookup by stepping the loop, then compares the bodies received since the last look, so a
 * lookup answered from the store shows up as no new body.
 */
#include <sstream>

#include "app/clock/app_date_time.h"
#include "master/summaries/guild_summaries.h"
#include "master/summaries/player_summaries.h"
#include "net/api/guild_api.h"
#include "net/api/player_api.h"
#include "net/api_test.h"
#include "proto/player.pb.h"
#include "support/master.h"

namespace master {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A fixture with a server that knows players 1 to 9, some of them in guild 70.
struct SummariesTest : net::ApiTest {
  SummariesTest() {
    server.On("/player/summary/list", [](const auto& call) {
      proto::PlayerSummaryList list;
      for (const uint64_t id : Ids(call.body)) {
        // Ids above 9 are left out of the reply rather than refused, as for a player who no longer
        // exists.
        if (id > 9) continue;
        auto& player = *list.add_players();
        player.set_player_id(id);
        player.set_job_id(1);
        // Odd ids belong to guild 70 and even ones to none, so a batch of 5 and 2 covers both
        // cases.
        player.set_guild_id(id % 2 ? 70 : 0);
      }
      auto answer = net::Replies(list);
      answer.headers["X-Kelpa-Date"] = std::to_string(1700000000 + call.number);
      return answer;
    });
    server.On("/guild/summary/list",
              net::Replies(Record<proto::GuildSummaryList>("guilds { guild_id: 70 name: 'Lamps' }")));
  }

  // Splits at "&" and reads what follows "=": "player_id=5&player_id=2" gives 5 and 2, and an
  // empty form gives no ids.
  static std::vector<uint64_t> Ids(const std::string& form) {
    std::vector<uint64_t> ids;
    std::istringstream fields(form);
    for (std::string field; std::getline(fields, field, '&');)
      ids.push_back(std::stoull(field.substr(field.find('=') + 1)));
    return ids;
  }

  template <class T>
  T Wait(engine::Task<T> task) {
    EXPECT_TRUE(StepUntil([&] { return task.IsDone(); }));
    return task.Get();
  }
  // Returns and forgets the bodies of the received requests.
  std::vector<std::string> Asked() {
    const auto calls = server.Calls();
    std::vector<std::string> asked;
    for (; seen < calls.size(); ++seen) asked.push_back(calls[seen].body);
    return asked;
  }

  const support::MasterInTest master{R"(
    constant { key: "client_summary_db_max_store_data" value: "3" open_date: "0" close_date: "F665BA70" }
    constant { key: "client_summary_db_reacquire_minutes" value: "60" open_date: "0" close_date: "F665BA70" }
    job { id: 1 text_name: 5 } text_lang { id: 5 text: "Sword bearer" })"};
  // Index of the first call that Asked hasn't returned yet.
  size_t seen = 0;
};

TEST_F(SummariesTest, EachPlayerAndGuildIsRequestedOnce) {
  // The 5 is repeated and 12 is unknown: the request holds 5, 2 and 12 once each, and only guild
  // 70 is asked for, since player 2 has none.
  const auto players = Wait(DatabasePlayerSummary::GetAsync({5, 2, 5, 12}));
  ASSERT_THAT(players, testing::SizeIs(4));
  EXPECT_EQ(players[0], players[2]);
  EXPECT_EQ(players[0]->guild->name(), "Lamps");
  EXPECT_EQ(players[0]->JobName(), "Sword bearer");
  EXPECT_EQ(players[1]->guild->name(), "");
  EXPECT_EQ(players[3]->player, nullptr);
  EXPECT_THAT(Asked(), ElementsAre("player_id=5&player_id=2&player_id=12", "id=70"));

  EXPECT_EQ(Wait(DatabasePlayerSummary::GetAsync(5))->player->player_id(), 5);
  EXPECT_TRUE(DatabasePlayerSummary::GetAsync(std::vector<uint64_t>()).IsDone());
  EXPECT_THAT(Asked(), IsEmpty());
  // With true as second argument the server is asked again although 2 is stored.
  Wait(DatabasePlayerSummary::GetAsync(2, true));
  EXPECT_THAT(Asked(), ElementsAre("player_id=2"));
}

TEST_F(SummariesTest, ExpireAfterAnHour) {
  Wait(DatabasePlayerSummary::GetAsync(2));
  Asked();
  const auto fetched = app::AppDateTime::Now();
  app::AppDateTime::SyncServerTime(fetched.AddMinutes(59));
  Wait(DatabasePlayerSummary::GetAsync(2));
  EXPECT_THAT(Asked(), IsEmpty());
  // The limit is inclusive: after 59 minutes the stored summary is still used, after 60 it is
  // fetched again.
  app::AppDateTime::SyncServerTime(fetched.AddMinutes(60));
  Wait(DatabasePlayerSummary::GetAsync(2));
  EXPECT_THAT(Asked(), ElementsAre("player_id=2"));
}

TEST_F(SummariesTest, LeastRecentlyUsedAreRemoved) {
  // The second use of 2 leaves 4 as the one unused for longest, so adding 8 to the full store of
  // three removes 4.
  for (const uint64_t id : {2, 4, 6, 2, 8}) {
    loop.Step(1);
    Wait(DatabasePlayerSummary::GetAsync(id));
  }
  Asked();
  for (const uint64_t id : {2, 6, 8}) Wait(DatabasePlayerSummary::GetAsync(id));
  EXPECT_THAT(Asked(), IsEmpty());
  // Comes last, since storing 4 again makes the full store drop another summary.
  Wait(DatabasePlayerSummary::GetAsync(4));
  EXPECT_THAT(Asked(), ElementsAre("player_id=4"));
}

TEST_F(SummariesTest, AreAddedToTheRowsOfOtherReplies) {
  const auto others = Wait(DatabasePlayerSummary::GetAsync(
      std::vector{Record<proto::OtherPlayer>("player_id: 4 rank: 1"), Record<proto::OtherPlayer>("player_id: 12"),
                  Record<proto::OtherPlayer>("player_id: 3 rank: 2")}));
  ASSERT_EQ(others.size(), 2u) << "player 12 has deleted the account";
  EXPECT_EQ(others[1].otherPlayer.rank(), 2);
  EXPECT_EQ(others[1].summary->player->player_id(), 3);
  Asked();
  // Guild 70 came with player 3 above, so only 71 is requested; the reply holds no such guild,
  // which leaves a null summary.
  const auto guilds = Wait(DatabaseGuildSummary::GetSummariesAsync(
      {Record<proto::GuildForList>("guild_id: 70"), Record<proto::GuildForList>("guild_id: 71")}));
  EXPECT_EQ(guilds[0].guildSummary->name(), "Lamps");
  EXPECT_EQ(guilds[1].guildSummary, nullptr);
  EXPECT_THAT(Asked(), ElementsAre("id=71"));
}

TEST_F(SummariesTest, KeepTheOrderOfTheList) {
  server.On("/player/recommend/list",
            net::Replies(Record<proto::PlayerRecommendList>("others { player_id: 3 } others { player_id: 2 }")));
  const auto players = Wait(WithPlayerSummary(net::PlayerApi::RecommendListAsync()));
  ASSERT_EQ(players.size(), 2u);
  EXPECT_EQ(players[0].summary->guild->name(), "Lamps");
  EXPECT_EQ(players[1].summary->player->player_id(), 2u);

  server.On("/guild/recommend/list", net::Replies(Record<proto::GuildRecommendList>("guilds { guild_id: 70 }")));
  const auto guilds = Wait(WithGuildSummary(net::GuildApi::RecommendListAsync(false)));
  ASSERT_EQ(guilds.size(), 1u);
  EXPECT_EQ(guilds[0].guildSummary->name(), "Lamps");
}

}  // namespace
}  // namespace master
