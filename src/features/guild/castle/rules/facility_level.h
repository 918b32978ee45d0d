// The levels of the castle's facilities, for other features.

#pragma once

#include <cstdint>
#include <optional>

namespace proto {
enum GuildFacilityType_Enum : int;
}

namespace guild {

// Returns the facility's level in the latest reply. None without a guild, for a facility that isn't open yet, and
// before the first reply.
std::optional<uint32_t> FacilityLevel(proto::GuildFacilityType_Enum facility);

}  // namespace guild
