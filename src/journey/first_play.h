// Plays the first play like a new player: reads, chooses, types a name, follows the tutorials.

#pragma once

#include <functional>
#include <optional>

#include "journey/walker.h"

namespace journey {

struct Move {
  Sight sight;
  std::function<void()> make;  // call it before the next frame
  bool isReading = false;      // the sight has the screen's own text, which shouldn't be shown again and again
};

// Returns the next action, or none while the player has to wait.
std::optional<Move> NextFirstPlayMove();

// Returns whether the first play isn't over yet, or one of the hub's tutorials is playing.
bool IsBeingTaught();

}  // namespace journey
