// The original for a list's items: from the layout, or else a default view of the list's element class.

#pragma once

#include "engine/scene/component.h"

namespace ui {

class ElementTemplate : public engine::Template<engine::Component> {
 public:
  ElementTemplate(engine::FieldOwner* owner, const char* name)
      : Template(owner, name, engine::Optional, engine::LaidOut{"null"}) {}
  ~ElementTemplate() override;

  void MakeByDefault(engine::Kind& kind);

 private:
  engine::Weak<engine::SceneObject> made;
};

}  // namespace ui
