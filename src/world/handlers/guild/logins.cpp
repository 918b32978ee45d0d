// The guild's daily bonus, which grows with the number of members who logged in on the day before. All bots log in
// every day, half of them early.

#include "world/handlers/guild/logins.h"

#include "app/clock/game_day.h"
#include "master/queries/guilds.h"
#include "pmaster/guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/belongings.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/gve.h"
#include "world/handlers/guild/warehouse.h"
#include "world/handlers/social/ranking_prizes.h"
#include "world/people.h"
#include "world/routes.h"

namespace world {
namespace {

using Members = std::vector<proto::PlayerSummary>;

// Compares game days and not spans of 24 hours. With `days` 1 any time on the previous game day
// matches, whether it was two hours ago or thirty.
bool IsDaysAgo(const Request& request, const std::string& date, int days) {
  return app::IsSameAppdate(date, request.Now().AddDays(-days));
}

// Opening the guild's hall counts as a login. On the first one of a day bots who lead the guild welcome the player.
void NoteVisit(Request& request) {
  auto& visits = request.Private<pmisc::GuildLogin>();
  const uint64_t guildId = GuildOfPlayer(request).id();
  // Visits to a former guild don't count for the present one, so both dates are dropped after a
  // change of guild.
  if (visits.guild_id() != guildId) visits.Clear();
  // Later visits on the same day end here. Without this, the second visit would overwrite the date
  // of the day before, and the steps below would run again.
  if (IsDaysAgo(request, visits.last_login_at(), 0)) return;
  visits.set_guild_id(guildId);
  // The older date must be moved before the new one is written. After visits on days 5 and 6 the
  // record holds 6 and 5, so on day 6 HasVisited still finds the visit of the day before.
  visits.set_scond_last_login_at(visits.last_login_at());
  visits.set_last_login_at(request.Date());
  AppointDeputy(request);
  HandOutForBots(request);
}

// Both dates are compared because today's visit pushes yesterday's into the second field. Two
// dates are enough for a `daysAgo` of 0 or 1.
bool HasVisited(Request& request, uint64_t playerId, int daysAgo) {
  const auto& visits = request.RecordsOf(playerId).Get<pmisc::GuildLogin>();
  return visits.guild_id() == GuildOfPlayer(request).id() &&
         (IsDaysAgo(request, visits.last_login_at(), daysAgo) ||
          IsDaysAgo(request, visits.scond_last_login_at(), daysAgo));
}

bool HasReceivedBonus(Request& request) {
  return IsDaysAgo(request, Contribution(request, request.PlayerId()).login_reward_received_at(), 0);
}

// Bots have no record of visits. They count for each day from the one on which they joined: a bot
// that joined on day 5 was there on day 5 but not on day 4.
bool HasBotVisited(Request& request, uint64_t botId, int daysAgo) {
  return app::Appdate(JoinedAt(request, botId)) <= app::Appdate(request.Now().AddDays(-daysAgo));
}

Members MembersThere(Request& request, int daysAgo) {
  Members there;
  int bots = 0;
  for (auto& member : MembersOf(request, GuildOfPlayer(request).id())) {
    const uint64_t id = member.player_id();
    // The counter rises just for bots and just for today, as the other branches aren't evaluated.
    // Of five bots the first, third and fifth are here, in the order of the member list.
    const bool isThere = !IsBot(request, id) ? HasVisited(request, id, daysAgo)
                         : daysAgo > 0       ? HasBotVisited(request, id, daysAgo)
                                             : ++bots % 2 == 1;
    if (isThere) there.push_back(std::move(member));
  }
  return there;
}

proto::GuildLoginSummary Summary(Request& request) {
  // The visit is noted before the members are counted, so the player is already among those who
  // are here today.
  NoteVisit(request);
  PayEndedRankings(request);  // leaves the last contest, if a new one has begun since the player was at home
  EnterContest(request, GuildOfPlayer(request).id());
  const auto& guild = *FindGuild(request, GuildOfPlayer(request).id());
  proto::GuildLoginSummary reply;
  reply.set_today_max_member_count(guild.member_count());
  reply.set_yesterday_max_member_count(guild.member_count());
  reply.set_yesterday_login_member_count(static_cast<uint32_t>(MembersThere(request, 1).size()));
  reply.set_today_login_member_count(static_cast<uint32_t>(MembersThere(request, 0).size()));
  reply.set_guild_lv(guild.lv());
  reply.set_reward_guild_lv(guild.lv());
  // The bonus depends on yesterday's visitors. If nobody was there, there is none to collect.
  reply.set_can_receive_reward(reply.yesterday_login_member_count() > 0 && !HasReceivedBonus(request));
  return reply;
}

proto::GuildLoginDailyRewardResult Receive(Request& request) {
  // Asking for the summary again notes the visit and counts anew, so the bonus doesn't depend on
  // what the client last saw.
  const auto summary = Summary(request);
  if (summary.can_receive_reward() == 0) RefuseInReply(net::ApiErrorCode::GuildRewardReceivedError);
  Contribution(request, request.PlayerId()).set_login_reward_received_at(request.Date());

  proto::GuildLoginDailyRewardResult reply;
  uint32_t group = 0;
  // The last step that is reached wins, which requires the steps to be in rising order. With steps
  // at 5, 10 and 20 members, 12 visitors get the reward for 10, and 3 visitors leave the group at
  // 0, which means none.
  for (const auto* const step : master::GuildLoginRewardMaster::FindAll())
    if (step->login_num() <= summary.yesterday_login_member_count()) group = step->reward_group_id();
  if (group != 0) GrantGroup(request, group, reply.mutable_rewards());
  // The reward for the guild's level is added to the one for the visitors, and a group of 0 again
  // means none.
  if (const auto level = master::GuildLvMaster::FindByLv(summary.reward_guild_lv()); level->reward_group_id() != 0)
    GrantGroup(request, level->reward_group_id(), reply.mutable_rewards());
  return reply;
}

proto::GuildLoginMemberList ListThoseHere(Request& request) {
  proto::GuildLoginMemberList reply;
  reply.set_max_member_count(FindGuild(request, GuildOfPlayer(request).id())->member_count());
  // Uses the same selection as the summary, so the length of this list matches today's number
  // there.
  for (const auto& summary : MembersThere(request, 0)) {
    auto& member = *reply.add_members();
    *member.mutable_player_summary() = summary;
    member.set_weekly_point(ContributionOf(request, summary).weekly_point());
  }
  return reply;
}

const Routes loginRoutes = {
    {"/guild/login/member/list", ListThoseHere}, {"/guild/login/summary", Summary}, {"/guild/login/daily", Receive}};

}  // namespace

// Opening the hall isn't enough: the player must also have collected the bonus today.
bool HasLoggedIntoGuild(Request& request) {
  return HasVisited(request, request.PlayerId(), 0) && HasReceivedBonus(request);
}

}  // namespace world
