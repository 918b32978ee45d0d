// Which runes go into a piece of equipment, and what taking them out costs.

#pragma once

#include <array>
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/lightweight_rune.h"

namespace items {

// The open, empty slot that the rune would go into. A character's own rune fits only that character.
std::optional<int> FindMountingSlot(const pmaster::Rune& rune, const puser::Equipment& equipment);

// For each empty slot but the extra one, the strongest loose rune that fits; 0 leaves a slot as it is.
using RuneMounting = std::array<uint64_t, kRuneSlotCount>;
RuneMounting PlanOptionalMounting(const puser::Equipment& equipment, RuneList owned);

uint32_t TotalRemovalCost(const puser::Equipment& equipment, const RuneList& owned);  // before campaigns

}  // namespace items
