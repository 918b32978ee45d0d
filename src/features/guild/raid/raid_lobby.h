// How the guild's raids are fought: by parties, which gather in the lobby.

#pragma once

#include "engine/task/task.h"

namespace guild {

// Whether the player leads a party now. A player without one gets a room that the guild sees, and a member of another's
// party is offered the way to its lobby.
engine::Task<bool> LeadParty();

// For the leader: the party goes to that stage of a running raid.
void JumpRaidLobby(uint32_t stageId, uint32_t raidId);

}  // namespace guild
