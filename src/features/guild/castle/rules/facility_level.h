// The castle as all features know it.

#pragma once

#include <cstdint>
#include <optional>

namespace proto {
enum GuildFacilityType_Enum : int;
}

namespace guild {

// Of the player's guild at the latest reply. None without a guild, for a facility that it hasn't built, and before the
// first reply.
std::optional<uint32_t> FacilityLevel(proto::GuildFacilityType_Enum facility);

}  // namespace guild
