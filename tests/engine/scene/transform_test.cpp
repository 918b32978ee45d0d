/*
 * Checks the rotations and the parent chain of Transform. Angles are in degrees, forward is +z and
 * up is +y, and a child's place comes from its local values scaled, turned and moved by its
 * parent.
 */
#include "engine/scene/transform.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

using namespace engine;

namespace {

// A macro, so that a failure is reported at the line of the test.
#define EXPECT_NEAR_VECTOR(a, b) EXPECT_LT(glm::distance(glm::vec3(a), glm::vec3(b)), 1e-3f) << Text(a)

std::string Text(const glm::vec3& v) {
  return std::to_string(v.x) + ' ' + std::to_string(v.y) + ' ' + std::to_string(v.z);
}

}  // namespace

// z is applied before y: for {0, 90, 90} the z turn takes up to (-1, 0, 0), and the y turn takes
// that to (0, 0, 1).
TEST(Transform, RotationsAreLeftHanded) {
  const struct {
    glm::vec3 angles, forward, up;
  } cases[] = {
      {{0, 0, 0}, {0, 0, 1}, {0, 1, 0}},
      {{0, 90, 0}, {1, 0, 0}, {0, 1, 0}},
      {{90, 0, 0}, {0, -1, 0}, {0, 0, 1}},
      {{0, 0, 90}, {0, 0, 1}, {-1, 0, 0}},
      {{0, 90, 90}, {1, 0, 0}, {0, 0, 1}},
      {{270, 30, 0}, {0, 1, 0}, {-0.5f, 0, -0.866025f}},
      {{10, 200, 300},
       RotationFromAngles({10, 200, 300}) * glm::vec3(0, 0, 1),
       RotationFromAngles({10, 200, 300}) * glm::vec3(0, 1, 0)},
  };
  for (const auto& c : cases) {
    const glm::quat rotation = RotationFromAngles(c.angles);
    EXPECT_NEAR_VECTOR(rotation * glm::vec3(0, 0, 1), c.forward);
    EXPECT_NEAR_VECTOR(rotation * glm::vec3(0, 1, 0), c.up);
    // At {270, 30, 0} forward is straight up, where turns about y and z have the same effect, yet
    // these very angles must come back, and 270 not as -90.
    EXPECT_NEAR_VECTOR(AnglesOf(rotation), c.angles);
    EXPECT_NEAR_VECTOR(LookRotation(c.forward, c.up) * glm::vec3(0, 1, 0), c.up);
  }
}

TEST(Transform, FollowsItsParent) {
  const FrameLoop loop;
  SceneObject& parent = SceneObject::Make("parent");
  parent.Transform().SetPosition({10, 0, 0});
  parent.Transform().SetAngles({0, 90, 0});
  parent.Transform().SetLocalScale({2, 2, 2});
  SceneObject& child = SceneObject::Make("child", &parent);
  child.Transform().SetLocalPosition({0, 0, 3});
  // 3 * 2 = 6 along the parent's forward, which is +x, added to 10.
  EXPECT_NEAR_VECTOR(child.Transform().Position(), glm::vec3(16, 0, 0));
  EXPECT_NEAR_VECTOR(child.Transform().InverseTransformPoint({16, 0, -2}), glm::vec3(1, 0, 0));
  EXPECT_NEAR_VECTOR(glm::vec3(child.Transform().LocalToWorld() * glm::vec4(1, 0, 0, 1)), glm::vec3(16, 0, -2));

  child.SetParent(nullptr, SceneObject::Keep::WorldPlace);
  EXPECT_NEAR_VECTOR(child.Transform().LocalPosition(), glm::vec3(16, 0, 0));
  EXPECT_NEAR_VECTOR(child.Transform().LocalScale(), glm::vec3(2, 2, 2));
  EXPECT_NEAR_VECTOR(child.Transform().Forward(), glm::vec3(1, 0, 0));
  child.SetParent(&parent);
  // Without Keep the local values stay, so the child moves: 16 * 2 = 32 along the parent's right,
  // which is -z, puts it at (10, 0, -32). From there {10, 0, 0} lies along +z.
  EXPECT_NEAR_VECTOR(child.Transform().LocalPosition(), glm::vec3(16, 0, 0));
  child.Transform().LookAt({10, 0, 0});
  EXPECT_NEAR_VECTOR(child.Transform().Forward(), glm::vec3(0, 0, 1));
}
