// A day of a player who has finished the first play: the story, a mission, a draw, growth and a dungeon.

#pragma once

#include <functional>
#include <vector>

namespace journey {

class Walker;

// Plays the whole day, from the home field and back to it. Leaves out what was done today already.
void PlayDay(Walker& player);
// The parts of the day in their order. Each begins and ends at the home field, and can be repeated after a failure.
std::vector<std::function<void()>> PartsOfDay(Walker& player);

}  // namespace journey
