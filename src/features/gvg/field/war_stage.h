// The 3D part of the war field: the ground, the light and the camera, which follows the own player. It is a root object
// of the scene, because canvases move their children.

#pragma once

#include "engine/camera/camera.h"
#include "engine/scene/scene_object.h"
#include "features/gvg/field/fog_manager.h"
#include "features/gvg/field/war_manager.h"

namespace gvg {

class WarStage : public engine::Component {
 public:
  // `isTurned` is for Blue, which sees the field from the opposite end.
  engine::Task<> LoadAsync(uint32_t mapId, bool isTurned);
  void FollowPlayer(const engine::SceneObject& player) { followed = player; }
  // Moves the camera there for good.
  void ShowPlace(const glm::vec3& place);
  static constexpr double kShowSeconds = 1;

  MapObjBuilder& Objects() const { return *mapObjBuilder; }
  WarManager& Manager() const { return *warManager; }
  engine::SceneObject& Fog() const { return fogManager->Object(); }

 private:
  void Created() override;
  void LateUpdate() override;

  engine::Ref<engine::Camera> mainCamera{this, "mainCamera"};
  engine::Ref<MapObjBuilder> mapObjBuilder{this, "mapObjBuilder"};
  engine::Ref<WarManager> warManager{this, "warManager"};
  engine::Ref<FogManager> fogManager{this, "fogManager"};
  engine::Setting<glm::vec3> cameraOffset{this, "cameraOffset", {0, 215, -180}};
  engine::Weak<const engine::SceneObject> followed;
  std::optional<glm::vec3> place;
  double placeShownAt = 0;
  bool isTurned = false;
};

}  // namespace gvg
