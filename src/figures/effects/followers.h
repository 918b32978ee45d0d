// Components that make their object follow another one after its animation. They remove themselves when the target is
// destroyed.

#pragma once

#include <optional>

#include "engine/scene/scene_object.h"

namespace figures {

class Follower : public engine::Component {
 protected:
  // Returns false if the target was destroyed.
  virtual bool Move() = 0;

 private:
  void LateUpdate() override;
};

struct FollowOffsets {
  glm::vec3 position{0};  // offset that rotates with the target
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

// Position and angles may come from different objects.
class FollowPositionAngles : public Follower {
 public:
  void Follow(engine::SceneObject& target) { Follow(target, target, {}); }
  void Follow(engine::SceneObject& positionTarget, engine::SceneObject& anglesTarget, const FollowOffsets& offsets);

 protected:
  bool Move() override;

  engine::Weak<engine::SceneObject> positionTarget, anglesTarget;
  FollowOffsets offsets;
};

// Copies position, angles and local scale.
class FollowPositionTSR : public FollowPositionAngles {
 public:
  void Follow(engine::SceneObject& target, const FollowOffsets& by = {}) {
    FollowPositionAngles::Follow(target, target, by);
  }

 private:
  bool Move() override;
};

}  // namespace figures
