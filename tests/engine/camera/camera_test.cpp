#include "engine/camera/camera.h"

#include <gmock/gmock.h>

#include <glm/geometric.hpp>

#include "engine/camera/virtual_camera.h"
#include "engine/device/services.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

MATCHER_P(IsNear, point, "") { return glm::distance(arg, point) < 1e-2f; }

struct Cameras : testing::Test {
  Cameras() { AppServices().screen.SetDisplay({2160, 1080}); }
  ~Cameras() override { AppServices().screen = {}; }
  FrameLoop loop;

  template <class T = Camera>
  T& Put(glm::vec3 place, const char* name = "camera") {
    SceneObject& object = SceneObject::Make(name);
    object.Transform().SetPosition(place);
    return object.Add<T>();
  }
};

TEST_F(Cameras, ConvertWorldToScreenPositions) {
  Camera& camera = Put({0, 0, -10});
  camera.fieldOfView = 90;
  for (const auto projection : {Projection::Perspective, Projection::Orthographic}) {
    camera.projection = projection;
    camera.orthographicSize = 10;
    // At a distance of 10, the camera sees a height of 20 and a width of 40.
    EXPECT_THAT(camera.WorldToScreen({0, 0, 0}), IsNear(glm::vec3(1080, 540, 10)));
    EXPECT_THAT(camera.WorldToScreen({20, 10, 0}), IsNear(glm::vec3(2160, 1080, 10)));
    EXPECT_THAT(camera.ScreenToWorld({540, 1080, 10}), IsNear(glm::vec3(-10, 10, 0)));
    const glm::vec4 clip = camera.ViewProjection() * glm::vec4(20, 10, 0, 1);
    EXPECT_THAT(glm::vec3(clip / clip.w), IsNear(glm::vec3(1, 1, clip.z / clip.w)));
  }
  EXPECT_LT(camera.WorldToScreen({0, 0, -20}).z, 0);
  camera.Object().Transform().SetLocalAngles({0, 90, 0});
  EXPECT_THAT(camera.WorldToScreen({10, 0, -10}), IsNear(glm::vec3(1080, 540, 10)));
  EXPECT_THAT(camera.ScreenToRay({1080, 540}).direction, IsNear(glm::vec3(1, 0, 0)));
  camera.viewport = {0.5f, 0, 0.5f, 1};
  EXPECT_FLOAT_EQ(camera.WorldToScreen({10, 0, -10}).x, 1620);

  Camera& ui = Put<UiCamera>({5, 5, 5});
  EXPECT_THAT(ui.ViewportToWorld(ui.WorldToViewport({30, 40, 0})), IsNear(glm::vec3(30, 40, 0)));
  EXPECT_THAT(ui.WorldToViewport({540, 540, 0}), IsNear(glm::vec3(0.25f, 0.5f, 0)));
}

TEST_F(Cameras, MainCameraShowsTheWorldOnTheScreen) {
  EXPECT_EQ(Camera::Main(), nullptr);
  Put<UiCamera>({});
  Put({}).target = std::make_shared<RenderTexture>("icon", 8, 8);
  Camera& world = Put({});
  EXPECT_EQ(Camera::Main(), &world);
  world.SetEnabled(false);
  EXPECT_EQ(Camera::Main(), nullptr);
}

TEST_F(Cameras, VirtualCameraWithTheHighestPriorityWins) {
  Camera& camera = Put({});
  auto& brain = camera.Object().Add<CameraBrain>();
  std::string told;
  const auto watch = brain.ObserveActivated().Subscribe([&](const CameraBrain::Activation& change) {
    told += (change.before ? change.before->Object().Name() : "") + ">" + change.now->Object().Name() + " ";
  });
  auto& room = Put<VirtualCamera>({0, 0, 0}, "room");
  loop.Step();
  auto& item = Put<VirtualCamera>({8, 0, 0}, "item");
  item.fieldOfView = 20;
  item.priority = 20;
  loop.Step(1);
  EXPECT_TRUE(brain.IsBlending());
  EXPECT_EQ(camera.Object().Transform().Position().x, 4);
  EXPECT_EQ(camera.fieldOfView, 40);
  loop.Step(1);
  EXPECT_FALSE(brain.IsBlending());
  EXPECT_EQ(camera.Object().Transform().Position().x, 8);

  SceneObject& hero = SceneObject::Make("hero");
  SceneObject& seat = SceneObject::Make("seat");
  hero.Transform().SetPosition({8, 0, 5});
  seat.Transform().SetPosition({8, 0, 9});
  item.follow = seat;
  item.lookAt = hero;
  loop.Step();
  EXPECT_THAT(camera.Object().Transform().Forward(), IsNear(glm::vec3(0, 0, -1)));
  item.noise = CameraNoise{std::make_shared<NoiseProfile>(), 3};
  loop.Step(0.03);
  EXPECT_GT(glm::distance(camera.Object().Transform().Position(), glm::vec3(8, 0, 9)), 0.01f);
  item.SetEnabled(false);
  loop.Step();
  EXPECT_EQ(brain.Live(), &room);
  EXPECT_EQ(told, ">room room>item item>room ");
}

}  // namespace
}  // namespace engine
