#pragma once

#include "world/request.h"

namespace pmisc {
class GvgPracticeBattle;
}

namespace world {

inline constexpr uint32_t kPracticePlanned = 1, kPracticeFought = 2, kPracticeFinished = 3;  // states of a battle
// Returns the guild's latest practice battle; null if there was none.
pmisc::GvgPracticeBattle* PracticeBattleOf(Request& request, uint64_t guildId);

}  // namespace world
