// An interface for showing something, such as an alert or a reward, and waiting until the player has seen it.

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/task/task.h"

namespace ui {

template <class TParameter>
class INotificationDriver {
 public:
  virtual ~INotificationDriver() = default;
  // Cancelling the task removes the message.
  virtual engine::Task<> Drive(TParameter parameter) = 0;
};

class NotificationDriverByAlertDialog : public INotificationDriver<app::LocalizedFormatString> {
 public:
  engine::Task<> Drive(app::LocalizedFormatString message) override;
};

}  // namespace ui
