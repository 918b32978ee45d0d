// The client's window: shows the running screen and reports what the player does in it.

#pragma once

#include <memory>
#include <string>

namespace engine {

class Window {
 public:
  explicit Window(const std::string& title);
  ~Window();
  static bool IsPossible();  // is there a display?

  // To be called once a frame: takes the player's input over, and shows the frame.
  void TakeInput();
  void Show();

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
