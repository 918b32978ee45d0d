// A simulated player who walks from the first screen to the home field: it looks for a button that it knows and presses
// it like a finger. For machines without a display, and for tests.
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

// Returns all texts on the screen in the order in which they are drawn.
std::vector<std::string> VisibleTexts();
// Finds an object by its name or the end of its path. Returns null if the player can't touch it now.
engine::SceneObject* FindTouchable(std::string_view name);
// Returns whether a request or download is under way.
bool IsWaitingForOthers();

class Walker {
 public:
  explicit Walker(engine::FrameLoop& loop);

  // Starts the client and walks to the home field. Throws if nothing happens for long.
  void WalkHome();
  // Walks on to the home field from any screen.
  void GoOn();
  // Walks on until `done` returns true.
  void GoOnUntil(const std::function<bool()>& done);
  // Closes the news, login bonuses and offers at the hub, and declines questions, until none is left.
  void CloseArrivalDialogs();
  // The same, and skips the introduction of guests who have come since the last visit.
  void CloseArrivals();
  // Waits for a button of that name and presses it.
  void Press(std::string_view name);
  // Waits until a touch reaches a usable object of that name, and touches it.
  void Touch(std::string_view name);
  // Waits until no request, download or scene change has been under way for the length of an animation.
  void Settle();
  // Throws after a long wait. The error describes the screen.
  void WaitUntil(const std::function<bool()>& done, std::string_view what = "progress");
  // Lets game time pass.
  void Wait(double seconds);

  std::function<void(const Sight&)> sees = [](const Sight&) {};  // called before each press and at the end
  double readingSeconds = 0.1;                                   // pause before each action of the first play
  // While it returns true, game time runs like real time: for battles on a server in another process.
  std::function<bool()> keepsRealTime = [] { return false; };
  int mostRepeats = 20;  // of one press in a walk; with more, the walker goes in circles and throws
  // Steps the client by a frame. Tests may replace it.
  std::function<void(double seconds)> step;

 private:
  void Step();

  const engine::simulation::HumanHand hand;  // holds each press as long as a person does
  std::chrono::steady_clock::time_point last = std::chrono::steady_clock::now();
};

}  // namespace journey
