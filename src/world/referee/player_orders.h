// What a player decides for their own deck: skills, switches, potions, targets and modes.

#pragma once

#include "world/referee/battle.h"

namespace world {

EventResult FollowOrder(Battle& battle, FightingDeck& deck, realtime::EvCode code, const realtime::Content& content);

}  // namespace world
