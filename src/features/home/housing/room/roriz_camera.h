// The cameras of a room: one follows the player, one shows each setting mode, and one introduces new visitors.

#pragma once

#include "engine/camera/camera.h"
#include "engine/camera/virtual_camera.h"
#include "engine/scene/scene_object.h"
#include "features/home/housing/rules/roriz_constants.h"

namespace home {

class RorizCamera : public engine::Component {
 public:
  // Done when the camera has stopped moving. UIInvisible keeps the current camera.
  engine::Task<> SetMode(RorizConstants::ViewMode mode);
  void SetTargetObject(engine::SceneObject& target) { targetObject = target; }
  // Switches to DirectingCamera(), which the caller moves, until the guard is released.
  rx::Guard UseDirectingCamera();
  engine::VirtualCamera& DirectingCamera() const { return *cameraDirecting; }

 private:
  void Created() override;
  void Update() override;
  std::array<engine::VirtualCamera*, 3> Framings() const;
  void FollowTarget();

  engine::Ref<engine::Camera> mainCamera{this, "mainCamera"};
  engine::Ref<engine::VirtualCamera> cameraDefault{this, "cameraDefault"};
  engine::Ref<engine::VirtualCamera> cameraSettingInterior{this, "cameraSettingInterior"};
  engine::Ref<engine::VirtualCamera> cameraSettingItem{this, "cameraSettingItem"};
  engine::Ref<engine::VirtualCamera> cameraDirecting{this, "cameraDirecting"};
  // The default camera moves by this share of the player's movement.
  engine::Setting<glm::vec3> followShare{this, "followShare", {0.2f, 0, 0.25f}};
  engine::Setting<float> blendSeconds{this, "blendSeconds", 0.5f};

  engine::Weak<engine::CameraBrain> brain;
  engine::Weak<engine::SceneObject> targetObject;
  glm::vec3 restPosition{0};
  std::array<float, 3> fieldsOfView{};  // at an aspect ratio of 16:9
};

}  // namespace home
