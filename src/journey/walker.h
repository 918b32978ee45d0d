// The way of a new player, from the first screen to the home field, walked by the client itself: it looks for a button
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
#include <vector>

#include "engine/simulation/pointer.h"

namespace engine {
class FrameLoop;
class SceneObject;
}  // namespace engine

namespace journey {

struct Sight {
  std::string screen;  // "title"
  std::string says;    // "The title. A tap starts the game."
};

// In drawing order.
std::vector<std::string> VisibleTexts();
// Null if the player can't touch it now.
engine::SceneObject* FindTouchable(std::string_view name);
// A request or download is under way.
bool IsWaitingForOthers();

class Walker {
 public:
  explicit Walker(engine::FrameLoop& loop);

  // Starts the client and walks. To stand still for long is an error.
  void WalkHome();
  // The same from wherever it is.
  void GoOn();
  // Only a part of the way.
  void GoOnUntil(const std::function<bool()>& done);
  // At the hub: closes the news, login bonuses and offers and declines questions, until none is left.
  void CloseArrivalDialogs();
  // Waits for one button, by its name.
  void Press(std::string_view name);
  // Waits until a touch reaches any usable object, and touches it.
  void Touch(std::string_view name);
  // Until no request, download or scene change has been under way for the length of an animation.
  void Settle();
  // To wait for long is an error that says what is on the screen.
  void WaitUntil(const std::function<bool()>& done, std::string_view what = "progress");
  // Lets that much game time pass.
  void Wait(double seconds);

  std::function<void(const Sight&)> sees = [](const Sight&) {};  // before each press, and at the end of the way
  double readingSeconds = 0.1;                                   // before each move of the first play
  // While it is true, game time is real time: for a battle whose server is another process.
  std::function<bool()> keepsRealTime = [] { return false; };
  int mostRepeats = 20;  // of one press in a walk; beyond that it goes round in circles
  // Moves the client by a frame: for whoever looks at that more closely.
  std::function<void(double seconds)> step;

 private:
  void Step();

  const engine::simulation::HumanHand hand;  // all presses are a person's
  std::chrono::steady_clock::time_point last = std::chrono::steady_clock::now();
};

}  // namespace journey
