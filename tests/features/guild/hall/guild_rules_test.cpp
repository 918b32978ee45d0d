#include "app/clock/app_date_time.h"
#include "features/guild/hall/rules/guild_joining.h"
#include "features/guild/hall/rules/guild_search.h"
#include "features/guild/hall/rules/guild_utils.h"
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

TEST(GuildSearch, GuildsWithATabOfTheirOwnAreNotRecommended) {
  const auto guilds =
      Guilds({"guild_id: 1", "guild_id: 2 is_invited: 1", "guild_id: 3 is_join_requesting: 1", "guild_id: 4"});
  EXPECT_THAT(Ids(ListedGuilds(Category::Recommended, guilds, 4)), ElementsAre(1));
  EXPECT_THAT(Ids(ListedGuilds(Category::Search, guilds, 4)), ElementsAre(1, 2, 3));
}

TEST(GuildSearch, SortsByTheChosenKey) {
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

TEST(GuildJoining, AnInvitationGoesBeforeEverythingElse) {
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

TEST(GuildJoining, WhoLeftAGuildWaitsUntilTheTimeIsOver) {
  proto::GuildPenalty penalty;
  const auto now = app::AppDateTime::Now();
  penalty.set_interval(3600);
  penalty.set_last_leaving_at(app::AppDateTime::GetUtcHexText(now.AddSeconds(-3500)));
  EXPECT_TRUE(GuildUtils::WaitsUntil(penalty));
  penalty.set_last_leaving_at(app::AppDateTime::GetUtcHexText(now.AddSeconds(-3700)));
  EXPECT_FALSE(GuildUtils::WaitsUntil(penalty));
}

}  // namespace
}  // namespace guild
