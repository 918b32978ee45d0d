// Frees players who look for a party by automatic matching, since they can't join or start another one meanwhile.

#pragma once

#include "engine/task/task.h"

namespace social::party {

// Offers to stop the search. Returns whether the player may go on; always true in a party.
engine::Task<bool> EndMatching();

}  // namespace social::party
