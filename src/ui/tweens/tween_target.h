// The target of a tween: a component by its handle, or by the name of its object in the layout. Only names are kept in
// copies.

#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace ui {

struct TweenTarget {
  engine::Weak<engine::Component> part = {};
  std::string name = {};

  // Searches names at the owner and below. Null if there is no match.
  engine::Component* Find(engine::SceneObject* owner) const;
};
void ReadValue(const engine::Layout& layout, TweenTarget& target);

// Returns the component that can be animated to show or hide an object: its canvas group, or else its graphic; null
// without either.
engine::Component* VisiblePartOf(const engine::SceneObject& object);

}  // namespace ui
