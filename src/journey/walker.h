// The road of a new player, from the first screen to the home field, walked by the client itself: it looks for a button
// that it knows and presses it as a finger would. For machines without a display, and for tests.
//
//   journey::Walker player(loop);
//   player.sees = [](const journey::Sight& sight) { … };
//   player.WalkHome();

#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <string_view>

namespace engine {
class FrameLoop;
}

namespace journey {

struct Sight {
  std::string screen;  // "title"
  std::string says;    // "The title. A tap starts the game."
};

class Walker {
 public:
  explicit Walker(engine::FrameLoop& loop);

  // Starts the client and walks. To stand still for long is an error.
  void WalkHome();
  // The same from wherever it is.
  void GoOn();
  // Waits for one button, by its name.
  void Press(std::string_view name);

  std::function<void(const Sight&)> sees = [](const Sight&) {};  // before each press, and at the end of the road
  // Moves the client by a frame: for whoever looks at that more closely.
  std::function<void(double seconds)> step;

 private:
  void Step();
  void WaitUntil(const std::function<bool()>& done);

  std::chrono::steady_clock::time_point last = std::chrono::steady_clock::now();
};

}  // namespace journey
