// A day of a player who has finished the first play: the story, a mission, a draw, growth and a dungeon.

#pragma once

#include <functional>
#include <vector>

namespace journey {

class Walker;

// Begins and ends at the home field. What was done today already is left out.
void PlayDay(Walker& player);
// Its parts, in order. Each begins and ends there too, and can be tried again after a failure.
std::vector<std::function<void()>> PartsOfDay(Walker& player);

}  // namespace journey
