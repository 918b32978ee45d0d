// Lets characters walk to places, around obstacles.

#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {

// Keeps agents out while it is on: a box, seen from above.
class NavObstacle : public Component {
 public:
  Setting<glm::vec3> center{this, "center"};
  Setting<glm::vec3> size{this, "size", glm::vec3(1)};

 protected:
  void Enabled() override;
  void Disabled() override;
};

// The corners of the shortest way, both ends included. Straight on if there is none.
std::vector<glm::vec3> FindPath(const glm::vec3& from, const glm::vec3& to, float radius = 0);

// Walks by itself, each frame before the components are updated. Its own place may run ahead of its object.
class NavAgent : public Component {
 public:
  Setting<float> speed{this, "speed", 3.5f};
  Setting<float> acceleration{this, "acceleration", 8};
  Setting<float> angularSpeed{this, "angularSpeed", 120};  // degrees a second
  Setting<float> radius{this, "radius", 0.5f};
  bool updatesPosition = true;  // takes its object along
  bool avoidsObstacles = true;

  void SetDestination(const glm::vec3& place);
  bool IsPathPending() const { return pending; }  // until the next frame
  // What is left of the way, the agent's own place first; empty without one.
  const std::vector<glm::vec3>& Path() const { return path; }
  void ClearPath();
  glm::vec3 SteeringTarget() const { return path.size() > 1 ? path[1] : place; }

  const glm::vec3& NextPosition() const { return place; }
  void SetNextPosition(const glm::vec3& value);
  const glm::vec3& Velocity() const { return velocity; }
  void SetVelocity(const glm::vec3& value) { velocity = value; }
  void Warp(const glm::vec3& value);  // at once, and forgets its way

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  void Walk();

  glm::vec3 place{0}, destination{0}, velocity{0};
  std::vector<glm::vec3> path;
  bool pending = false;
  rx::Disposable frames;
};

}  // namespace engine
