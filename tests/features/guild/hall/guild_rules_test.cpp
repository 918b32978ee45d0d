#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "features/guild/hall/rules/guild_donation.h"
#include "features/guild/hall/rules/guild_history.h"
#include "features/guild/hall/rules/guild_joining.h"
#include "features/guild/hall/rules/guild_login_rewards.h"
#include "features/guild/hall/rules/guild_search.h"
#include "support/master.h"
#include "support/record.h"

namespace guild {
namespace {

using testing::ElementsAre;

GuildList Guilds(std::initializer_list<const char*> records) {
  GuildList guilds;
  for (const char* const record : records) guilds.push_back(Record<proto::GuildForList>(record));
  return guilds;
}

std::vector<uint64_t> Ids(const GuildList& guilds) {
  std::vector<uint64_t> ids;
  for (const auto& guild : guilds) ids.push_back(guild.guild_id());
  return ids;
}

TEST(GuildSearch, InvitingAndRequestedGuildsAreNotRecommended) {
  const auto guilds =
      Guilds({"guild_id: 1", "guild_id: 2 is_invited: 1", "guild_id: 3 is_join_requesting: 1", "guild_id: 4"});
  EXPECT_THAT(Ids(ListedGuilds(Category::Recommended, guilds, 4)), ElementsAre(1));
  EXPECT_THAT(Ids(ListedGuilds(Category::Search, guilds, 4)), ElementsAre(1, 2, 3));
}

TEST(GuildSearch, SortsByChosenKey) {
  using enum GuildSearchSettings::SortKey;
  const auto guilds = Guilds({"guild_id: 1 lv: 3 power: 10 member_count: 5 created_at: '9'",
                              "guild_id: 2 lv: 7 power: 30 member_count: 1 created_at: 'ff'",
                              "guild_id: 3 lv: 5 power: 90 member_count: 9 created_at: '1a'"});
  const struct {
    GuildSearchSettings::SortKey key;
    bool isAscending;
    std::vector<uint64_t> order;
  } cases[] = {{GuildLv, false, {2, 3, 1}},
               {TotalCombatPower, true, {1, 2, 3}},
               {MemberNum, false, {3, 1, 2}},
               {CreateDate, false, {2, 3, 1}},
               {static_cast<GuildSearchSettings::SortKey>(7), false, {1, 2, 3}}};
  for (const auto& c : cases) {
    GuildList sorted = guilds;
    GuildSearchSettings{.sortKey = c.key, .isAscending = c.isAscending}.Sort(sorted);
    EXPECT_EQ(Ids(sorted), c.order);
  }
}

TEST(GuildJoining, InvitationReplacesOtherActions) {
  using enum JoinAction;
  const struct {
    const char* detail;
    std::vector<JoinAction> actions;
  } cases[] = {{"guild { join_type: 2 }", {Join}},
               {"guild { join_type: 1 }", {Request}},
               {"guild { join_type: 1 } is_join_requesting: 1", {CancelRequest}},
               {"guild { join_type: 2 } is_join_requesting: 1 is_invited: 1", {AcceptInvitation, RefuseInvitation}}};
  for (const auto& c : cases) EXPECT_EQ(JoinActionsOf(Record<proto::GuildDetail>(c.detail)), c.actions) << c.detail;
}

TEST(GuildJoining, FormerMemberWaitsUntilPenaltyEnds) {
  proto::GuildPenalty penalty;
  const auto now = app::AppDateTime::Now();
  penalty.set_interval(3600);
  penalty.set_last_leaving_at(app::AppDateTime::GetUtcHexText(now.AddSeconds(-3500)));
  EXPECT_TRUE(WaitsUntil(penalty));
  penalty.set_last_leaving_at(app::AppDateTime::GetUtcHexText(now.AddSeconds(-3700)));
  EXPECT_FALSE(WaitsUntil(penalty));
}

TEST(GuildLoginRewards, GrowWithLoginsOfYesterday) {
  const std::vector<GuildLoginRewardStep> steps = {{.loginNum = 1}, {.loginNum = 5}, {.loginNum = 10}};
  const struct {
    uint32_t yesterday, reached, today, missing;
  } cases[] = {{0, 0, 0, 1}, {4, 1, 2, 3}, {5, 5, 12, 0}, {30, 10, 4, 6}};
  for (const auto& c : cases) {
    const auto reached = ReachedStep(steps, c.yesterday);
    EXPECT_EQ(reached.loginNum, c.reached);
    EXPECT_EQ(LoginsToNextStep(steps, reached, c.today), c.missing);
  }
}

TEST(GuildDonation, IsLimitedByDayAndStock) {
  const DonationRates rates{.dailyLimit = 5, .cost = 100};
  const struct {
    uint64_t owned;
    uint32_t donated, remaining;
  } cases[] = {{99, 0, 0}, {250, 0, 2}, {10000, 2, 3}, {10000, 5, 0}, {10000, 9, 0}};
  for (const auto& c : cases) EXPECT_EQ(rates.RemainingCount(c.owned, c.donated), c.remaining);
  EXPECT_EQ(DonationRates().RemainingCount(10000, 0), 0u) << "without master data nothing can be given";
}

TEST(GuildHistory, EntryOfUnknownKindHasEmptyText) {
  const support::MasterInTest master(
      "guild_history { id: 5 category: 3 text_description: 7 } guild_history { id: 99 category: 3 text_description: 8 }"
      "text_lang { id: 7 text: '{0} has joined.' } text_lang { id: 8 text: '{0} met {1}.' }");
  const auto lines = HistoryLines(Record<proto::GuildHistoryList>(
      "histories { master_id: 99 player_name_1: 'Noor' } histories { master_id: 5 player_name_1: 'Noor' }"));
  std::vector<std::string> texts;
  for (const auto& line : lines.at(HistoryCategory::All)) texts.push_back(line.text);
  EXPECT_THAT(texts, ElementsAre("", "Noor has joined."));
}

}  // namespace
}  // namespace guild
