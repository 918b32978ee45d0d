// The client's window: shows the screen and reports the player's input.

#pragma once

#include <memory>
#include <string>

namespace engine {

class Window {
 public:
  // Connects to the display. Returns false if there is none.
  static bool Connect(const std::string& appName);
  explicit Window(const std::string& title);
  ~Window();

  // Call both once a frame. Show() returns false if nothing has changed and nothing was drawn.
  void TakeInput();
  bool Show();

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
