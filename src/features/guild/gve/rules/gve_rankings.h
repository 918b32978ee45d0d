// The ids of the guild contest's rankings.

#pragma once

#include <cstdint>

namespace guild {

inline constexpr uint32_t kGvEPersonalRanking = 1101, kGvEGuildRanking = 1102;

}  // namespace guild
