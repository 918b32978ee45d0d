// Who fights beside the players without being in the room.

#pragma once

namespace world {

class Battles;
class Fight;

// The stage's own NPCs. Its players are there by then.
void AddStageNpcs(Fight& fight);
// Hired mercenaries fill the places of a party for a player who has none.
void AddMercenaries(Fight& fight, Battles& battles);

}  // namespace world
