// Hired mercenaries in battles: they fill the places of a party for a player who has none.

#pragma once

namespace world {

class Battles;
class Fight;

void AddMercenaries(Fight& fight, Battles& battles);

}  // namespace world
