// What a player decides for their own deck: skills, switches, potions, targets and modes.

#pragma once

#include "world/referee/battle.h"

namespace world {

enum class OrderResult { NotAnOrder, Done, Echoed };  // Echoed: the players who were addressed hear of it

OrderResult FollowOrder(Battle& battle, FightingDeck& deck, realtime::EvCode code, const realtime::Content& content);

}  // namespace world
