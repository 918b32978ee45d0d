#include "engine/geometry/physics.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

struct Zone : Component, TriggerHandler {
  void OnTriggerEnter(Collider& other) override { told += '+' + other.Object().Name(); }
  void OnTriggerExit(Collider& other) override { told += '-' + other.Object().Name(); }
  std::string told;
};

struct Physics : testing::Test {
  FrameLoop loop;

  template <class T>
  T& Put(const char* name, glm::vec3 place, const char* layer = "Ground") {
    SceneObject& object = SceneObject::Make(name);
    object.Transform().SetPosition(place);
    object.SetLayer(Layer(layer));
    return object.Add<T>();
  }
};

TEST_F(Physics, RaycastFiltersByLayer) {
  auto& ground = Put<MeshCollider>("ground", {0, 1, 0});
  ground.material = "Grass";
  Put<BoxCollider>("crate", {0, 4, 0}, "Default");
  auto& mist = Put<SphereCollider>("mist", {0, 8, 0});
  mist.isTrigger = true;
  auto& capsule = Put<CapsuleCollider>("guard", {20, 5, 0});
  capsule.height = 4;
  capsule.Object().Transform().SetLocalScale({2, 2, 2});

  const Ray down{{0, 20, 0}};
  EXPECT_EQ(Raycast(down)->collider, &mist);
  const auto hit = Raycast(down, 30, LayerMask({"Ground"}), Triggers::Ignored);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->collider->material.Get(), "Grass");
  EXPECT_NEAR(hit->point.y, 1, 1e-3);
  EXPECT_FALSE(Raycast(down, 18, LayerMask({"Ground"}), Triggers::Ignored));
  EXPECT_EQ(RaycastAll(down).size(), 3u);
  EXPECT_EQ(RaycastAll(down)[1].collider->Object().Name(), "crate");

  EXPECT_NEAR(Raycast({{20, 20, 0}})->distance, 11, 1e-3);  // its scale doubles its height
  EXPECT_NEAR(SphereCast({{22.5f, 5, -20}, {0, 0, 1}}, 2, 40)->distance, 20 - std::sqrt(9 - 6.25), 1e-2);
  mist.Object().SetActive(false);
  EXPECT_EQ(RaycastAll(down).size(), 2u);
}

TEST_F(Physics, TriggersReportContacts) {
  auto& zone = Put<BoxCollider>("zone", {0, 0, 0});
  zone.size = glm::vec3(4);
  zone.isTrigger = true;
  auto& diary = zone.Object().Add<Zone>();
  auto& player = Put<CapsuleCollider>("player", {9, 0, 0});
  auto& stone = Put<SphereCollider>("stone", {0, 0, 0});
  const auto walkTo = [&](float x) {
    player.Object().Transform().SetPosition({x, 0, 0});
    loop.Step(0.02);
    loop.Step(0.02);
    return std::exchange(diary.told, {});
  };
  EXPECT_EQ(walkTo(9), "+stone");
  EXPECT_EQ(walkTo(2), "+player");
  stone.Object().Destroy();
  EXPECT_EQ(walkTo(3), "-player");
}

}  // namespace
}  // namespace engine
