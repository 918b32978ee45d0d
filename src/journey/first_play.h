// What a new player does on the screens of the first play: reads, chooses, types a name, follows the tutorials.

#pragma once

#include <functional>
#include <optional>

#include "journey/walker.h"

namespace journey {

struct Move {
  Sight sight;
  std::function<void()> make;  // at once, while the screen is as it was
  bool isReading = false;      // the sight's words are the screen's, so they don't come twice
};

// None while there is nothing to do but wait.
std::optional<Move> NextFirstPlayMove();

// The first play isn't over, or one of the hub's tutorials is playing.
bool IsBeingTaught();

}  // namespace journey
