// How a dialog comes and goes.

#pragma once

#include <glm/vec3.hpp>

#include "engine/task/task.h"

namespace engine {
class SceneObject;
}

namespace ui {

struct DialogAnimation {
  // Each is done when the movement is. Whoever drops the task stops it.
  engine::Task<> (*show)(engine::SceneObject& view);
  engine::Task<> (*close)(engine::SceneObject& view);
  bool setsPlace = true;
  glm::vec3 initialPosition{0};  // in the parent
};

// As the TweenInvokerForWindow of the view's layout says; without one it's there at once.
extern const DialogAnimation DialogAnimationByTweenInvokerForWindow;
// Leaves the view where the spawner put it.
extern const DialogAnimation DontMove;
// Rises from below while it becomes visible.
extern const DialogAnimation VerticalSlideAndFadeInOut;

}  // namespace ui
