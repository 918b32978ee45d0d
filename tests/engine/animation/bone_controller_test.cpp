#include "engine/animation/bone_controller.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"

namespace engine {
namespace {

struct Bones : testing::Test {
  // Returns the head's turn to the side in degrees.
  float HeadTurn() const { return glm::degrees(std::atan2(Ahead().x, Ahead().z)); }
  glm::vec3 Ahead() const { return head.Transform().Forward(); }
  float CapeLag() const { return -(cape.Transform().Rotation() * glm::vec3(0, -1, 0)).z; }

  FrameLoop loop;
  BoneController& bones = Build<BoneController>(BuildOptions{.layout = Layout::Parse(R"({
    "head": "head", "chains": ["cape"], "@children": [
      { "@name": "head", "@position": [0, 1.5, 0] }, { "@name": "cape", "@position": [0, 1, -0.1] }] })")});
  SceneObject& model = bones.Object();
  SceneObject& head = *model.FindRecursively("head");
  SceneObject& cape = *model.FindRecursively("cape");
};

TEST_F(Bones, HeadTurnsToItsTargetWithinLimits) {
  const struct {
    glm::vec3 target;
    float degrees;
  } cases[] = {{{3, 1.5f, 3}, 45}, {{5, 1.5f, 0.5f}, 55}, {{0.5f, 1.5f, -5}, 0}, {{0, 1.5f, 0}, 0}};
  for (const auto& each : cases) {
    bones.lookAtMotors.front().target = each.target;
    for (int frame = 0; frame < 90; ++frame) loop.Step(1 / 30.0);
    EXPECT_NEAR(HeadTurn(), each.degrees, 1) << each.target.x;
  }
}

TEST_F(Bones, CapesFollowLateAndComeToRest) {
  const auto run = [this](int frames, float metres) {
    for (int frame = 0; frame < frames; ++frame) {
      model.Transform().SetPosition(model.Transform().Position() + glm::vec3(0, 0, metres));
      loop.Step(1 / 30.0);
    }
  };
  run(1, 0);
  run(10, 0.15f);
  EXPECT_GT(CapeLag(), 0.2f);
  run(90, 0);
  EXPECT_NEAR(CapeLag(), 0, 0.02f);

  bones.chainDragMotors.front().enabled = false;
  run(10, 0.15f);
  EXPECT_NEAR(CapeLag(), 0, 1e-3f);
}

}  // namespace
}  // namespace engine
