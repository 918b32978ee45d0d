// How windows and dialogs come and go.

#pragma once

#include "engine/task/task.h"

namespace ui {

class IWindowAnimation {
 public:
  virtual ~IWindowAnimation() = default;
  virtual engine::Task<> PlayAnimationForEnter() = 0;
  virtual engine::Task<> PlayAnimationForExit() = 0;
  virtual void ClearAnimations() = 0;  // back to where both begin
};

}  // namespace ui
