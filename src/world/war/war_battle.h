// What the battle server does differently in a battle of a guild war: Red is team 0 and Blue team 1, on whichever side
// the monsters stand, and everybody begins with what they have left on the field.

#pragma once

#include <map>
#include <vector>

#include "features/gvg/war/rules/player/player_records.h"
#include "realtime/messages/gvg_entry_request.h"

namespace world {

class Fight;
struct FightingDeck;

// Players who fight each other need no monsters, but every battle has a wave.
uint32_t WaveOf(const realtime::messages::GvgEntryRequest& request);
// Over to team 0, when Blue attacks.
void MoveMonsters(Fight& fight);
void BeginWorn(FightingDeck& deck, const realtime::messages::GvgPlayer& player);
// What the players have left, by their id and the place in the deck.
std::map<uint64_t, std::vector<gvg::PlayerHpMpRate>> LivesIn(const Fight& fight);

}  // namespace world
