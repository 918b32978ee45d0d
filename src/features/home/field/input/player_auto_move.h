// Walks the player around obstacles to a tapped object, and then calls its action.

#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "engine/scene/weak.h"

namespace engine {
class SceneObject;
}  // namespace engine

namespace home {

class FieldPlayer;

// An object that the player can walk to.
class ITouchObject {
 public:
  virtual ~ITouchObject() = default;
  virtual void Apply() = 0;  // called when the player has arrived
  virtual bool IsEnableAccess() const { return true; }
};

class PlayerAutoMove {
 public:
  void ObservePlayerPosition(FieldPlayer& value);
  // A second tap on the same goal keeps the path.
  void TouchInputItem(ITouchObject& target, const glm::vec3& goal);
  // Returns the stick vector for this frame; zero while the player isn't walking automatically.
  glm::vec3 Update();
  void StopAutoMove() { isWalking = false; }

 private:
  glm::vec3 FaceGoal(const engine::SceneObject& walker);

  engine::Weak<engine::SceneObject> player;
  engine::Weak<ITouchObject> touchObject;
  glm::vec3 goalPosition{0};
  std::vector<glm::vec3> path;
  size_t pathIndex = 0;
  bool isWalking = false;
  bool isEnableAccessObject = false;
};

}  // namespace home
