// The indices by which the battle server sends changes of a character. The underlying lists aren't sent, so client and
// server must build them alike.

#pragma once

#include "realtime/events/character_accum_property_resolver.h"
#include "realtime/events/character_property_resolver.h"

namespace master {

// 0-12 are defaults, 13-97 buffs, 98-182 debuffs, 183-249 ailments, 250-252 possession slots.
const realtime::CharacterPropertyResolver& BattlePropertyIndices();
// 0-1 are defaults, 2-426 accumulated buffs, 427-851 accumulated debuffs.
const realtime::CharacterAccumPropertyResolver& BattleAccumPropertyIndices();

}  // namespace master
