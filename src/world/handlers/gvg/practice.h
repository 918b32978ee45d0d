#pragma once

#include <span>

#include "world/request.h"

namespace pmisc {
class GvgPracticeBattle;
}

namespace world {

// States of a battle, in which later ones are over.
inline constexpr uint32_t kPracticePlanned = 1, kPracticeFought = 2, kPracticeFinished = 3, kPracticeCalledOff = 9;
// Returns the guild's latest practice battle; null if there was none.
pmisc::GvgPracticeBattle* PracticeBattleOf(Request& request, uint64_t guildId);
// Ends a battle that was fought. These guilds have left the other alone, so they must wait before the next one.
void FinishPractice(Request& request, uint64_t battleId, std::span<const uint64_t> absentGuilds);
// Closes the rooms of deleted guilds, and calls off the battles that were planned with them.
void CallOffLostPractice(Request& request);

}  // namespace world
