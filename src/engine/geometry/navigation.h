// Path finding for characters, around obstacles.

#pragma once

#include <vector>

#include <glm/vec3.hpp>

#include "engine/scene/component.h"

namespace engine {

// Keeps agents out of a box on the ground while it is enabled.
class NavObstacle : public Component {
 public:
  Setting<glm::vec3> center{this, "center"};
  Setting<glm::vec3> size{this, "size", glm::vec3(1)};

 protected:
  void Enabled() override;
  void Disabled() override;
};

// Returns the corners of the shortest path, including both ends. If there is no path, it is the straight line.
std::vector<glm::vec3> FindPath(const glm::vec3& from, const glm::vec3& to, float radius = 0);

// Walks along a path by itself, each frame before the components' Update. Its position may be ahead of its object's.
class NavAgent : public Component {
 public:
  Setting<float> speed{this, "speed", 3.5f};
  Setting<float> acceleration{this, "acceleration", 8};
  Setting<float> angularSpeed{this, "angularSpeed", 120};  // degrees a second
  Setting<float> radius{this, "radius", 0.5f};
  bool updatesPosition = true;  // moves the object with the agent
  bool avoidsObstacles = true;

  void SetDestination(const glm::vec3& place);
  bool IsPathPending() const { return pending; }  // true until the next frame
  // The rest of the path, starting at the agent's position; empty without a path.
  const std::vector<glm::vec3>& Path() const { return path; }
  void ClearPath();
  glm::vec3 SteeringTarget() const { return path.size() > 1 ? path[1] : place; }

  const glm::vec3& NextPosition() const { return place; }
  void SetNextPosition(const glm::vec3& value);
  const glm::vec3& Velocity() const { return velocity; }
  void SetVelocity(const glm::vec3& value) { velocity = value; }
  void Warp(const glm::vec3& value);  // moves at once and drops the path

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
