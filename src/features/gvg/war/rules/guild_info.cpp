/*
 * Builds a side's guild from the server's message and passes it on in the war's own wire format.
 * Facility levels live in a sparse map, but on the wire they are a fixed row of numbers whose
 * position is the facility type. WriteTo and ReadFrom therefore have to name the same fields in
 * the same order.
 */
#include "features/gvg/war/rules/guild_info.h"

#include <algorithm>

#include "features/gvg/war/rules/protocol/wire.h"
#include "proto/gvg.pb.h"

namespace gvg {
namespace {

constexpr uint32_t kGuildFacilityTypes = 12;  // the protocol sends exactly this many
constexpr uint32_t kGuildMasterRole = 1;

}  // namespace

GuildInfo GuildInfo::From(eTeam team, const proto::GvgGuildInfo& info) {
  const auto& guild = info.guild();
  // The first member with the master's role counts; without one, guildMaster becomes 0.
  const auto master = std::ranges::find(info.members(), kGuildMasterRole, &pmisc::GuildMember::role);
  GuildInfo result{.guildId = guild.id(),
                   .guildMaster = master != info.members().end() ? master->player_id() : 0,
                   .team = team,
                   .name = guild.name(),
                   .level = info.guild_level(),
                   .symbol = {static_cast<int32_t>(guild.symbol()), static_cast<int32_t>(guild.symbol_frame()),
                              guild.symbol_frame_color()}};
  // If a facility is listed twice, the later level wins.
  for (const auto& facility : info.facilities()) result.facilityLvs[facility.master_id()] = facility.level();
  return result;
}

uint32_t GuildInfo::GetLevelById(uint32_t facilityType) const {
  const auto found = facilityLvs.find(facilityType);
  return found != facilityLvs.end() ? found->second : 0;
}

void GuildInfo::WriteTo(WireWriter& wire) const {
  wire(guildId, team, name, level, symbol, isDummyGuild, biddingNum, isLeaderGuild);
  // A facility that the guild lacks is sent as level 0, which keeps the later levels in their
  // places.
  for (uint32_t type = 0; type < kGuildFacilityTypes; ++type) wire(GetLevelById(type));
}

void GuildInfo::ReadFrom(WireReader& wire) {
  wire(guildId, team, name, level, symbol, isDummyGuild, biddingNum, isLeaderGuild);
  // Creates an entry for each type, even for level 0, so a guild that was read may hold more
  // entries than the one that was written.
  for (uint32_t type = 0; type < kGuildFacilityTypes; ++type) wire(facilityLvs[type]);
}

}  // namespace gvg
