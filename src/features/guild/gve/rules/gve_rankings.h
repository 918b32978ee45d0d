// The rankings of the guild contest, by the numbers under which the server and the master data know them.

#pragma once

#include <cstdint>

namespace guild {

inline constexpr uint32_t kGvEPersonalRanking = 1101, kGvEGuildRanking = 1102;

}  // namespace guild
