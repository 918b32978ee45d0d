#include "engine/geometry/navigation.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>
#include <limits>

#include "engine/loop/per_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

struct Obstacles {
  std::vector<NavObstacle*> all;  // enabled obstacles
};

glm::vec2 OnGround(const glm::vec3& point) { return {point.x, point.z}; }

// An obstacle seen from above: a rotated rectangle.
struct Fence {
  glm::vec2 center, right, forward;  // `right` and `forward` are half its sides
  float width, depth;

  explicit Fence(const NavObstacle& obstacle, float margin) {
    const Transform& place = obstacle.Object().Transform();
    const glm::vec3 half = glm::abs(obstacle.size.Get() * place.Scale()) / 2.f;
    center = OnGround(place.TransformPoint(obstacle.center));
    right = glm::normalize(OnGround(place.Right()));
    forward = {-right.y, right.x};
    width = half.x + margin;
    depth = half.z + margin;
  }

  glm::vec2 ToLocal(glm::vec2 point) const {
    return {glm::dot(point - center, right) / width, glm::dot(point - center, forward) / depth};
  }
  glm::vec2 Corner(int index) const {
    constexpr float kBeside = 1.001f;  // slightly larger, so that a path along the edge doesn't cross it
    return center + right * (index & 1 ? width : -width) * kBeside + forward * (index & 2 ? depth : -depth) * kBeside;
  }
  // Tells whether the straight line between two points crosses the obstacle.
  bool Blocks(glm::vec2 from, glm::vec2 to) const {
    const glm::vec2 start = ToLocal(from), way = ToLocal(to) - start;
    float enter = 0, leave = 1;
    for (int axis = 0; axis < 2; ++axis) {
      if (way[axis] == 0) {
        if (std::abs(start[axis]) >= 1) return false;
        continue;
      }
      const float a = (-1 - start[axis]) / way[axis], b = (1 - start[axis]) / way[axis];
      enter = std::max(enter, std::min(a, b));
      leave = std::min(leave, std::max(a, b));
    }
    return enter < leave;
  }
};

// Leaves out obstacles that contain the start or the target, as the agent couldn't move otherwise.
std::vector<Fence> FencesBetween(glm::vec2 from, glm::vec2 to, float radius) {
  std::vector<Fence> fences;
  for (const NavObstacle* const obstacle : PerLoop<Obstacles>().all) {
    const Fence fence(*obstacle, radius);
    if (!fence.Blocks(from, from) && !fence.Blocks(to, to)) fences.push_back(fence);
  }
  return fences;
}

}  // namespace

void NavObstacle::Enabled() { PerLoop<Obstacles>().all.push_back(this); }
void NavObstacle::Disabled() { std::erase(PerLoop<Obstacles>().all, this); }

std::vector<glm::vec3> FindPath(const glm::vec3& from, const glm::vec3& to, float radius) {
  const std::vector<Fence> fences = FencesBetween(OnGround(from), OnGround(to), radius);
  struct Place {
    glm::vec2 point;
    float way = std::numeric_limits<float>::max();
    size_t before = 0;
    bool settled = false;
  };
  std::vector<Place> places{{OnGround(from), 0}, {OnGround(to)}};
  for (const Fence& fence : fences) {
    for (int corner = 0; corner < 4; ++corner) places.push_back({fence.Corner(corner)});
  }
  const auto isFree = [&](glm::vec2 a, glm::vec2 b) {
    return std::ranges::none_of(fences, [&](const Fence& fence) { return fence.Blocks(a, b); });
  };

  // Dijkstra's algorithm: the nearest open corner has its final distance, and may shorten the way to others.
  while (!places[1].settled) {
    size_t next = places.size();
    for (size_t i = 0; i < places.size(); ++i) {
      if (!places[i].settled && (next == places.size() || places[i].way < places[next].way)) next = i;
    }
    Place& here = places[next];
    if (here.way == std::numeric_limits<float>::max()) return {from, to};
    here.settled = true;
    for (Place& other : places) {
      const float way = here.way + glm::distance(here.point, other.point);
      if (other.settled || way >= other.way || !isFree(here.point, other.point)) continue;
      other.way = way;
      other.before = next;
    }
  }

  std::vector<glm::vec3> path{to};
  for (size_t i = places[1].before; i != 0; i = places[i].before) {
    const float height = glm::mix(from.y, to.y, places[i].way / places[1].way);
    path.emplace_back(places[i].point.x, height, places[i].point.y);
  }
  path.push_back(from);
  std::ranges::reverse(path);
  return path;
}

void NavAgent::Enabled() {
  place = Object().Transform().Position();
  frames = FrameLoop::Current().Every(Phase::Input, [this] { Walk(); });
}

void NavAgent::Disabled() {
  frames.Dispose();
  ClearPath();
}

void NavAgent::SetDestination(const glm::vec3& value) {
  destination = value;
  pending = true;
}

void NavAgent::ClearPath() {
  path.clear();
  pending = false;
  velocity = {};
}

void NavAgent::Warp(const glm::vec3& value) {
  ClearPath();
  SetNextPosition(value);
}

void NavAgent::SetNextPosition(const glm::vec3& value) {
  place = value;
  if (!path.empty()) path.front() = value;
  if (updatesPosition) Object().Transform().SetPosition(value);
}

void NavAgent::Walk() {
  if (std::exchange(pending, false)) {
    path = avoidsObstacles ? FindPath(place, destination, radius) : std::vector{place, destination};
  }
  if (path.size() < 2) return;

  const float seconds = static_cast<float>(FrameLoop::Current().Time().delta);
  const float pace = std::min<float>(speed, glm::length(velocity) + acceleration * seconds);
  float left = pace * seconds;
  glm::vec3 at = place;
  while (path.size() > 1 && glm::distance(at, path[1]) <= left) {
    left -= glm::distance(at, path[1]);
    at = path[1];
    path.erase(path.begin());
  }
  if (path.size() > 1) {
    const glm::vec3 direction = glm::normalize(path[1] - at);
    at += direction * left;
    velocity = direction * pace;
  } else {
    velocity = {};
  }
  SetNextPosition(at);
}

}  // namespace engine
