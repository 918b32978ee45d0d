// What a list copies for its items: what its layout says, or else a view of the class that the list is used with.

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
