// The interface for dialogs and navigation that this module needs. Higher modules implement it.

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
  app::LocalizedFormatString positive = {}, negative = {};  // a button without a text is hidden
  // The button that the back key presses. If unset, the back key does nothing.
  std::optional<AlertButton> backKey = AlertButton::Positive;
  // Closes the dialog when the scene ends.
  bool isBoundToScene = false;
  // If set, the dialog closes after 10 seconds and shows this text with the seconds that are left.
  using LastLine = std::function<app::LocalizedFormatString(int secondsLeft)>;
  LastLine countdown = {};
};

class ErrorDialogs {
 public:
  virtual ~ErrorDialogs() = default;

  // Completes when the dialog has closed: with the pressed button, or the positive one after a countdown. Cancelling
  // the task closes the dialog.
  virtual engine::Task<AlertButton> Show(Alert alert) = 0;
  // Restarts the client at the title and cancels all running tasks.
  virtual void SoftReset() = 0;
  // Changes to another scene by its name.
  virtual void Jump(std::string_view scene) = 0;

  // The current implementation, which must be set before the first request.
  static ErrorDialogs& Current();
  static void Use(std::shared_ptr<ErrorDialogs> dialogs);
};

}  // namespace net
