// The player's guild, whose members are among the neighbours.

#include "net/errors/api_error_code.h"
#include "proto/common.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/routes.h"

namespace world {
namespace {

proto::GuildPlayerInfo PlayerInfo(Request& request) {
  proto::GuildPlayerInfo info;
  info.set_guild_id(request.Data().guild_info().guild_id());
  info.set_role(request.Data().guild_info().guild_member_role());
  return info;
}

proto::GuildDetail Detail(Request& request) {
  const auto& info = request.Data().guild_info();
  if (info.guild_id() == 0) RefuseInReply(net::ApiErrorCode::NoGuildMemberError);
  const auto& summary = request.Shared<proto::GuildSummary>();

  proto::GuildDetail detail;
  *detail.mutable_guild() = request.Shared<pmisc::Guild>();
  detail.mutable_guild()->set_id(info.guild_id());
  detail.mutable_guild()->set_name(summary.name());
  detail.mutable_guild()->set_symbol(summary.symbol());
  detail.set_lv(std::max(summary.lv(), 1u));
  detail.set_role(info.guild_member_role());
  for (const auto& player : request.Shared<proto::PlayerSummaryList>().players()) {
    if (player.guild_id() == info.guild_id()) *detail.add_members()->mutable_player_summary() = player;
  }
  return detail;
}

const Routes detailRoutes = {{"/guild/player/info", PlayerInfo}, {"/guild/detail", Detail}};

}  // namespace
}  // namespace world
