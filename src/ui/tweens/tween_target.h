// What a tween changes: a part of the screen by its handle, or by the name that its object has in the layout. Only
// names survive copying.

#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace ui {

struct TweenTarget {
  engine::Weak<engine::Component> part = {};
  std::string name = {};

  // Names are looked for at the owner and below it. None if there is no such thing.
  engine::Component* Find(engine::SceneObject* owner) const;
};
void ReadValue(const engine::Layout& layout, TweenTarget& target);

// What shows an object and so can be animated: its canvas group, else its graphic, or none.
engine::Component* VisiblePartOf(const engine::SceneObject& object);

}  // namespace ui
