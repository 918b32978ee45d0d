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
#include "world/handlers/guild/gve.h"
#include "world/routes.h"

namespace world {

bool HasLoggedIntoGuild(Request& request) {
  const std::string& last = request.Private<pmisc::GuildLogin>().last_login_at();
  return !last.empty() && app::IsSameAppdate(last, request.Now());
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
  EnterContest(request, GuildOfPlayer(request).id());

  proto::GuildLoginDailyRewardResult reply;
  uint32_t group = 0;
  for (const auto* const step : master::GuildLoginRewardMaster::FindAll())
    if (step->login_num() <= summary.yesterday_login_member_count()) group = step->reward_group_id();
  if (group != 0) GrantGroup(request, group, reply.mutable_rewards());
  if (const auto level = master::GuildLvMaster::FindByLv(summary.reward_guild_lv()); level->reward_group_id() != 0)
    GrantGroup(request, level->reward_group_id(), reply.mutable_rewards());
  return reply;
}

// The first half of them has been here today.
proto::GuildLoginMemberList ListThoseHere(Request& request) {
  const auto summary = Summary(request);
  proto::GuildLoginMemberList reply;
  reply.set_max_member_count(summary.today_max_member_count());
  for (auto& member : MembersOf(request, GuildOfPlayer(request).id())) {
    if (static_cast<uint32_t>(reply.members_size()) == summary.today_login_member_count()) break;
    *reply.add_members()->mutable_player_summary() = std::move(member);
  }
  return reply;
}

const Routes loginRoutes = {
    {"/guild/login/member/list", ListThoseHere}, {"/guild/login/summary", Summary}, {"/guild/login/daily", Receive}};

}  // namespace
}  // namespace world
