// Components that keep their object at another one, after that has been animated. Each removes itself when its target
// is destroyed.

#pragma once

#include <optional>

#include "engine/scene/scene_object.h"

namespace figures {

class Follower : public engine::Component {
 protected:
  // False if the target is gone.
  virtual bool Move() = 0;

 private:
  void LateUpdate() override;
};

struct FollowOffsets {
  glm::vec3 position{0};  // turned with the target
  glm::vec3 angles{0};
  glm::vec3 scale{1};
};

class FollowPosition : public Follower {
 public:
  void Follow(engine::SceneObject& target, std::optional<float> fixedHeight = {});

 private:
  bool Move() override;

  engine::Weak<engine::SceneObject> target;
  std::optional<float> fixedHeight;
};

// The angles may come from another object than the position.
class FollowPositionAngles : public Follower {
 public:
  void Follow(engine::SceneObject& target) { Follow(target, target, {}); }
  void Follow(engine::SceneObject& positionTarget, engine::SceneObject& anglesTarget, const FollowOffsets& offsets);

 protected:
  bool Move() override;

  engine::Weak<engine::SceneObject> positionTarget, anglesTarget;
  FollowOffsets offsets;
};

// Position, angles and local scale.
class FollowPositionTSR : public FollowPositionAngles {
 public:
  void Follow(engine::SceneObject& target, const FollowOffsets& by = {}) {
    FollowPositionAngles::Follow(target, target, by);
  }

 private:
  bool Move() override;
};

}  // namespace figures
