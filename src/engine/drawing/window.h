// The client's window: shows the screen and reports the player's input.

#pragma once

#include <memory>
#include <string>

namespace engine {

class Window {
 public:
  static std::unique_ptr<Window> Open(const std::string& title);  // null without a display
  ~Window();

  // Call both once a frame. Show() returns false if nothing has changed and nothing was drawn.
  void TakeInput();
  bool Show();

 private:
  explicit Window(const std::string& title);

  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
