// The off-screen rig of an AvatarView: a camera with three framings, and the place where the model stands.

#pragma once

#include "engine/camera/camera.h"
#include "engine/scene/scene_object.h"

namespace common {

enum class Shot { Full, Waist, Bust };

class AvatarTextureMaker : public engine::Component {
 public:
  // A new rig, out of sight of the scene's cameras and of other rigs.
  static AvatarTextureMaker& Spawn();

  engine::Camera& AvatarCamera() const { return *avatarCamera; }
  engine::SceneObject& AvatarContainer() const { return *avatarContainer; }

  // Both functions end a running camera move.
  void ChangeShot(Shot shot);
  void MoveTo(Shot shot);  // animated; the camera keeps its angles and field of view

 private:
  struct ScreenSize : engine::Block {
    engine::Setting<glm::vec3> position{this, "position"}, rotation{this, "rotation"};
    engine::Setting<float> fieldOfView{this, "fieldOfView", 30};
  };

  engine::Ref<engine::Camera> avatarCamera{this, "avatarCamera"};
  engine::Ref<engine::SceneObject> avatarContainer{this, "avatarContainer"};
  engine::Blocks<ScreenSize> shots{this, "shots", 3};  // in the order of Shot
  engine::Setting<float> duration{this, "duration", 0.3f};
  rx::SerialDisposable moving;
};

}  // namespace common
