// A widget that follows an object of the room on the screen.

#pragma once

#include "engine/camera/camera.h"
#include "engine/scene/scene_object.h"
#include "ui/followers/trace_3d_object.h"

namespace home {

class RoomMarker : public engine::Component {
 public:
  // `offset` is the distance from the object, in metres.
  void Follow(engine::SceneObject& object, const glm::vec3& offset = {}) {
    target = object;
    targetOffset = offset;
    LateUpdate();
  }

 protected:
  bool staysInParent = false;

 private:
  void LateUpdate() override {
    const engine::Camera* const camera = engine::Camera::Main();
    if (!camera || !target) return;
    ui::TransformUtil::UITrace3DObject(Object(), *camera, *target, targetOffset);
    if (staysInParent) ui::TransformUtil::KeepInParent(Object());
  }

  engine::Weak<engine::SceneObject> target;
  glm::vec3 targetOffset{0};
};

}  // namespace home
