// The road of a new player, from the first screen on, walked by the client itself: by touches on what it shows, for
// machines without a display and for tests.

#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class FrameLoop;
}

namespace road {

struct Step {
  std::string says;     // "A tap opens the title."
  std::string presses;  // a button by name, if any
  std::string arrives;  // the engine scene that then starts
};
const std::vector<Step>& Steps();

// Starts the client and walks. `arrived` hears of each step once its screen is there. A step that leads nowhere is an
// error.
void Walk(engine::FrameLoop& loop, const std::function<void(const Step&)>& arrived);

}  // namespace road
