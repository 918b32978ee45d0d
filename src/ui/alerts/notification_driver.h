// Tells the player something and waits until it was seen. What it is decides who tells it: an alert, a reward popup …

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/task/task.h"

namespace ui {

template <class TParameter>
class INotificationDriver {
 public:
  virtual ~INotificationDriver() = default;
  // Whoever drops the task takes the message away.
  virtual engine::Task<> Drive(TParameter parameter) = 0;
};

class NotificationDriverByAlertDialog : public INotificationDriver<app::LocalizedFormatString> {
 public:
  engine::Task<> Drive(app::LocalizedFormatString message) override;
};

}  // namespace ui
