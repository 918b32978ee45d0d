// A guild's facilities: so far only its citadel, at level 1.

#include "proto/guild_contents.pb.h"
#include "world/routes.h"

namespace world {
namespace {

proto::GuildFacilityList ListFacilities(Request& request) {
  constexpr uint32_t kCitadel = 2;

  proto::GuildFacilityList reply;
  const auto& guild = request.Data().guild_info();
  if (guild.guild_id() == 0) return reply;

  auto& member = *reply.mutable_member();
  member.set_guild_id(guild.guild_id());
  member.set_player_id(request.PlayerId());
  member.set_role(guild.guild_member_role());
  member.set_last_joined_at(request.Player().opened_at());

  auto& citadel = *reply.add_facilities();
  citadel.set_guild_id(guild.guild_id());
  citadel.set_master_id(kCitadel);
  citadel.set_level(1);
  citadel.set_status("finished");
  return reply;
}

const Routes facilityRoutes = {{"/guild/facility/list", ListFacilities}};

}  // namespace
}  // namespace world
