// A guild's facilities: so far its citadel and its market.

#include "proto/enum_guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/routes.h"

namespace world {
namespace {

proto::GuildFacilityList ListFacilities(Request& request) {
  proto::GuildFacilityList reply;
  const auto& guild = request.Data().guild_info();
  if (guild.guild_id() == 0) return reply;

  auto& member = *reply.mutable_member();
  member.set_guild_id(guild.guild_id());
  member.set_player_id(request.PlayerId());
  member.set_role(guild.guild_member_role());
  member.set_last_joined_at(request.Player().opened_at());

  using Type = proto::GuildFacilityType;
  for (const auto& [type, level] : {std::pair(Type::Citadel, 1u), {Type::Market, 3u}}) {
    auto& facility = *reply.add_facilities();
    facility.set_guild_id(guild.guild_id());
    facility.set_master_id(type);
    facility.set_level(level);
    facility.set_status("finished");
  }
  return reply;
}

const Routes facilityRoutes = {{"/guild/facility/list", ListFacilities}};

}  // namespace
}  // namespace world
