// The daily bonus: the more members were there yesterday, the more everybody gets. Of the world's own players all but
// one come every day.

#include "world/handlers/guild/logins.h"

#include "app/clock/game_day.h"
#include "master/queries/guilds.h"
#include "pmaster/guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/belongings.h"
#include "world/handlers/guild/guilds.h"
#include "world/routes.h"

namespace world {

bool HasLoggedIntoGuild(Request& request) {
  const std::string& last = request.Private<pmisc::GuildLogin>().last_login_at();
  return !last.empty() && app::IsSameAppday(last, request.Now());
}

namespace {

proto::GuildLoginSummary Summary(Request& request) {
  const auto& guild = *FindGuild(request, GuildOfPlayer(request).id());
  proto::GuildLoginSummary reply;
  reply.set_today_max_member_count(guild.member_count());
  reply.set_yesterday_max_member_count(guild.member_count());
  reply.set_yesterday_login_member_count(guild.member_count() - 1);
  reply.set_today_login_member_count((guild.member_count() + 1) / 2);
  reply.set_guild_lv(guild.lv());
  reply.set_reward_guild_lv(guild.lv());
  reply.set_can_receive_reward(reply.yesterday_login_member_count() > 0 && !HasLoggedIntoGuild(request));
  return reply;
}

proto::GuildLoginDailyRewardResult Receive(Request& request) {
  const auto summary = Summary(request);
  if (summary.can_receive_reward() == 0) RefuseInReply(net::ApiErrorCode::GuildRewardReceivedError);
  request.Private<pmisc::GuildLogin>().set_last_login_at(request.Date());

  proto::GuildLoginDailyRewardResult reply;
  uint32_t group = 0;
  for (const auto* const step : master::GuildLoginRewardMaster::FindAll())
    if (step->login_num() <= summary.yesterday_login_member_count()) group = step->reward_group_id();
  if (group != 0) GrantGroup(request, group, reply.mutable_rewards());
  return reply;
}

const Routes loginRoutes = {{"/guild/login/summary", Summary}, {"/guild/login/daily", Receive}};

}  // namespace
}  // namespace world
