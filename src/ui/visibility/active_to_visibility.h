// Shows some objects while another object is active, and others while it isn't.

#pragma once

#include <optional>

#include "engine/scene/component.h"

namespace ui {

class ActiveToVisibility : public engine::Component {
 protected:
  void LateUpdate() override;

 private:
  engine::Ref<engine::SceneObject> target{this, "target"};
  engine::RefList<engine::SceneObject> objectsOnActive{this, "objectsOnActive"};
  engine::RefList<engine::SceneObject> objectsOnNotActive{this, "objectsOnNotActive"};
  std::optional<bool> isActive;  // state in the last frame
};

}  // namespace ui
