// What this module shows the player, and where it sends them. The modules for dialogs and navigation are above it and
// implement this.

#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string_view>

#include "app/text/localized_format_string.h"
#include "engine/task/task.h"

namespace net {

enum class AlertButton { Negative, Positive };

struct Alert {
  app::LocalizedFormatString body;
  app::LocalizedFormatString positive = {}, negative = {};  // a button without a text isn't there
  // What the back key presses; without one it does nothing.
  std::optional<AlertButton> backKey = AlertButton::Positive;
  // Goes when the scene does.
  bool isBoundToScene = false;
  // Closes by itself after 10 seconds; a last line of the body says how many are left.
  using LastLine = std::function<app::LocalizedFormatString(int secondsLeft)>;
  LastLine countdown = {};
};

class ErrorDialogs {
 public:
  virtual ~ErrorDialogs() = default;

  // Done when it has closed, with the button that was pressed, or the positive one after a countdown. Dropping the task
  // closes it.
  virtual engine::Task<AlertButton> Show(Alert alert) = 0;
  // The client starts anew at the title. What runs until then is ended with everything else.
  virtual void SoftReset() = 0;
  // Leaves the screen for another, by its scene's name.
  virtual void Jump(std::string_view scene) = 0;

  // Those in use. There must be some before the first request.
  static ErrorDialogs& Current();
  static void Use(std::shared_ptr<ErrorDialogs> dialogs);
};

}  // namespace net
