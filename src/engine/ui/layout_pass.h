// Updates the rectangles of boxes and fitted objects after a change, before each frame is drawn, or on request.

#pragma once

#include "engine/scene/component.h"

namespace engine {

enum class Axis { Horizontal = 0, Vertical = 1 };

// Determines the rectangle of its object or its children.
class LayoutController {
 public:
  virtual ~LayoutController() = default;
  // Called first, from children to parents: sizes that depend on the content.
  virtual void Fit(Axis) {}
  // Called then, from parents to children: distributes the available space.
  virtual void Arrange(Axis) {}
};

// Returns the preferred size of its object.
class LayoutContent {
 public:
  virtual ~LayoutContent() = default;
  virtual float PreferredSize(Axis axis) const = 0;
};

// Updates the object in the next layout phase, together with all objects that depend on it.
void MarkForLayout(SceneObject& object);
void LayoutNow(SceneObject& object);
// Updates all marked objects now.
void UpdateCanvases();

}  // namespace engine
