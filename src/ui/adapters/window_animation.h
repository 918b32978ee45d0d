// The interface for the opening and closing animations of windows and dialogs.

#pragma once

#include "engine/task/task.h"

namespace ui {

class IWindowAnimation {
 public:
  virtual ~IWindowAnimation() = default;
  virtual engine::Task<> PlayAnimationForEnter() = 0;
  virtual engine::Task<> PlayAnimationForExit() = 0;
  virtual void ClearAnimations() = 0;  // restores the state before both animations
};

}  // namespace ui
