// Adds NPCs and mercenaries, who fight beside the players without being in the room.

#pragma once

namespace world {

class Battles;
class Fight;

// The stage's own NPCs. Call it when the players' decks are in the fight.
void AddStageNpcs(Fight& fight);
// Hired mercenaries fill the places of a party for a player who has none.
void AddMercenaries(Fight& fight, Battles& battles);

}  // namespace world
