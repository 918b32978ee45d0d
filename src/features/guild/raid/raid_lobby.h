// The way into a guild's raid: a party gathers in the lobby and starts from there.

#pragma once

#include "engine/task/task.h"

namespace guild {

// Returns true if the player leads a party. A player without a party gets one for this raid that the guild sees. A
// member of another player's party can go to its lobby instead.
engine::Task<bool> LeadParty();

// Takes the leader's party to the lobby, for a stage of a running raid.
void JumpRaidLobby(uint32_t stageId, uint32_t raidId);

}  // namespace guild
