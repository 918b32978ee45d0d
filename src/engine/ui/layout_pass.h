// Arranges what boxes and fitting rectangles hold: once a frame where something changed, or on demand.

#pragma once

#include "engine/scene/component.h"

namespace engine {

enum class Axis { Horizontal = 0, Vertical = 1 };

// Decides rectangles of its object or its children.
class LayoutController {
 public:
  virtual ~LayoutController() = default;
  // First from the leaves up, where contents decide how large something is, …
  virtual void Fit(Axis) {}
  // … then from the root down, where the room is shared.
  virtual void Arrange(Axis) {}
};

// Says how large its object would like to be.
class LayoutContent {
 public:
  virtual ~LayoutContent() = default;
  virtual float PreferredSize(Axis axis) const = 0;
};

// In the layout phase, together with all it hangs together with.
void MarkForLayout(SceneObject& object);
void LayoutNow(SceneObject& object);
// Everything that is marked, now.
void UpdateCanvases();

}  // namespace engine
