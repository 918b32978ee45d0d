/*
 * Searches the cached reply without sending a request, and returns the level as replied: a build
 * that has run out since then isn't counted, unlike in GuildCastle::GetFacilityLv.
 */
#include "features/guild/castle/rules/facility_level.h"

#include <algorithm>

#include "net/cache_latest_api_result.h"
#include "pmisc/guild_facility.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild_contents.pb.h"

namespace guild {

std::optional<uint32_t> FacilityLevel(proto::GuildFacilityType::Enum facility) {
  const auto latest = net::CacheLatestApiResult<proto::GuildFacilityList>::Instance().Value();
  if (!latest) return std::nullopt;
  // The enum's values double as master ids.
  const auto found =
      std::ranges::find(latest->facilities(), static_cast<uint32_t>(facility), &pmisc::GuildFacility::master_id);
  return found == latest->facilities().end() ? std::nullopt : std::optional(found->level());
}

}  // namespace guild
