#include "engine/geometry/navigation.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

struct Navigation : testing::Test {
  FrameLoop loop;

  NavObstacle& Wall(glm::vec3 place, glm::vec3 size) {
    auto& wall = SceneObject::Make("wall").Add<NavObstacle>();
    wall.Object().Transform().SetPosition(place);
    wall.size = size;
    return wall;
  }
};

float Length(const std::vector<glm::vec3>& path) {
  float length = 0;
  for (size_t i = 1; i < path.size(); ++i) length += glm::distance(path[i - 1], path[i]);
  return length;
}

TEST_F(Navigation, PathsAvoidObstacles) {
  const glm::vec3 from{-5, 0, 0}, to{5, 2, 0};
  auto& wall = Wall({0, 0, 1}, {2, 9, 6});  // covers z = -2 to 4
  const auto path = FindPath(from, to);
  ASSERT_EQ(path.size(), 4u);
  EXPECT_NEAR(path[1].x, -1, 0.01);
  EXPECT_NEAR(path[1].z, -2, 0.01);
  EXPECT_NEAR(path[2].z, -2, 0.01);
  EXPECT_GT(path[2].y, path[1].y);
  EXPECT_GT(Length(FindPath(from, to, 1)), Length(path));
  EXPECT_EQ(FindPath(from, {0, 0, 0}).size(), 2u);  // the target is inside the obstacle
  wall.SetEnabled(false);
  EXPECT_EQ(FindPath(from, to).size(), 2u);
}

TEST_F(Navigation, AgentsReachTheirTarget) {
  auto& agent = SceneObject::Make("ally").Add<NavAgent>();
  agent.speed = 2;
  agent.acceleration = 4;
  agent.SetDestination({0, 0, 3});
  EXPECT_TRUE(agent.IsPathPending());
  loop.Step(0.25);
  EXPECT_FALSE(agent.IsPathPending());
  EXPECT_FLOAT_EQ(agent.Velocity().z, 1);
  EXPECT_FLOAT_EQ(agent.NextPosition().z, 0.25);
  EXPECT_EQ(agent.SteeringTarget(), glm::vec3(0, 0, 3));
  loop.Step(0.25);
  loop.Step(0.25);
  EXPECT_FLOAT_EQ(agent.Object().Transform().Position().z, 1.25);
  agent.updatesPosition = false;
  loop.Step(10);
  EXPECT_EQ(agent.NextPosition(), glm::vec3(0, 0, 3));
  EXPECT_EQ(agent.Velocity(), glm::vec3(0));
  EXPECT_FLOAT_EQ(agent.Object().Transform().Position().z, 1.25);
  agent.SetDestination({9, 0, 0});
  agent.Warp({1, 0, 0});
  loop.Step(1);
  EXPECT_EQ(agent.NextPosition(), glm::vec3(1, 0, 0));
}

}  // namespace
}  // namespace engine
