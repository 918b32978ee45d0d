// The opening and closing animations of dialogs.

#pragma once

#include <glm/vec3.hpp>

#include "engine/task/task.h"

namespace engine {
class SceneObject;
}

namespace ui {

struct DialogAnimation {
  // Each task completes at the end of its animation. Cancelling the task stops the animation.
  engine::Task<> (*show)(engine::SceneObject& view);
  engine::Task<> (*close)(engine::SceneObject& view);
  bool setsPlace = true;
  glm::vec3 initialPosition{0};  // relative to the parent
};

// Uses the TweenInvokerForWindow in the view's layout. Without one, the dialog appears at once.
extern const DialogAnimation DialogAnimationByTweenInvokerForWindow;
// Keeps the view where the spawner placed it.
extern const DialogAnimation DontMove;
// Slides the dialog up from below and fades it in.
extern const DialogAnimation VerticalSlideAndFadeInOut;

}  // namespace ui
