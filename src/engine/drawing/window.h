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

  // Each once a frame. Show() says whether it drew: it doesn't when nothing has changed.
  void TakeInput();
  bool Show();

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
