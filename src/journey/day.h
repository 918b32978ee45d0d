// A day of a player who has finished the first play: the story, a mission, a draw, growth and a dungeon.

#pragma once

namespace journey {

class Walker;

// Begins and ends at the home field. What was done today already is left out.
void PlayDay(Walker& player);

}  // namespace journey
