#include <gmock/gmock.h>

#include "app/app_test.h"
#include "engine/camera/camera.h"
#include "engine/geometry/navigation.h"
#include "engine/scene/build.h"
#include "engine/scene/layers.h"
#include "features/home/field/characters/field_character_configurator.h"
#include "features/home/field/input/field_joystick.h"
#include "features/home/field/input/field_touch_area.h"
#include "features/home/field/input/player_input.h"
#include "features/home/field/movement/field_player.h"
#include "features/home/field/npcs/field_npc.h"
#include "features/home/field/npcs/field_path_moving_npc.h"
#include "features/home/field/zones/collide_trigger_event_to_player.h"
#include "features/home/field/zones/enter_building.h"
#include "support/pointer.h"

namespace home {
namespace {

using engine::SceneObject;

// A field of 20 by 20 metres, seen from above. The player stands in the middle and faces +z.
struct FieldWalk : app::AppTest {
  FieldWalk() {
    Solid({0, -0.5f, 0}, {20, 1, 20});
    camera.Object().Transform().SetPosition({0, 30, 0});
    camera.Object().Transform().SetAngles({90, 0, 0});
    engine::Build<FieldTouchArea>().Object().SetSiblingIndex(0);
    input.ObservePlayerPosition(player);
    loop.Step();
  }

  static void Solid(const glm::vec3& centre, const glm::vec3& size) {
    SceneObject& box = At(centre);
    box.SetLayer(engine::Layer("Ground"));
    box.Add<engine::BoxCollider>().size = size;
    if (centre.y > 0) box.Add<engine::NavObstacle>().size = size;
  }
  static SceneObject& At(const glm::vec3& position) {
    SceneObject& object = SceneObject::Make("thing");
    object.Transform().SetPosition(position);
    return object;
  }
  FieldNpc& NpcAt(const glm::vec3& position) {
    auto& npc = At(position).Add<FieldNpc>();
    AttachCapsule(npc.Object());
    npc.SetTouchObserver(npc.Object().Add<ui::TouchObserver>());
    npc.SetPlayerPositionObserver(player);
    input.ObserverNpcTouch(npc);
    return npc;
  }

  void Pass(int frames) {
    while (frames-- > 0) loop.Step();
  }
  void Push(glm::vec2 direction, int frames) {
    const auto corners = joystick.Rectangle().WorldCorners();
    engine::PointerEvent touch{.position = glm::vec2(corners[0] + corners[2]) / 2.f + direction * 100.f};
    joystick.OnPointerDown(touch);
    Pass(frames);
    joystick.OnPointerUp(touch);
  }
  void Tap(const SceneObject& object) {
    support::PressAt(camera.WorldToScreen(object.Transform().Position() + glm::vec3(0, 0.7f, 0)));
  }
  glm::vec3 Position() const { return player.Object().Transform().Position(); }

  engine::Camera& camera = At({}).Add<engine::Camera>();
  FieldJoystick& joystick =
      engine::Build<FieldJoystick>({.layout = engine::Layout::Parse(R"({ "@at": "LowerLeft" })")});
  const std::shared_ptr<FieldTime> time = std::make_shared<FieldTime>();
  PlayerInput input{time, joystick};
  FieldPlayer& player = FieldCharacterConfigurator::SetUpPlayer(At({}), input, time);
};

TEST_F(FieldWalk, JoystickSetsSpeed) {
  Push({0, 0.5f}, 30);
  EXPECT_NEAR(Position().z, 1.5f, 0.01f);
  Push({0, 3}, 30);
  EXPECT_NEAR(Position().z, 4.5f, 0.01f);
}

TEST_F(FieldWalk, ReversalTurnsBeforeWalking) {
  Push({0, -1}, 3);
  EXPECT_NEAR(Position().z, 0, 0.01f);
  Push({0, -1}, 20);
  EXPECT_LT(Position().z, -1);
}

TEST_F(FieldWalk, StopsWithFieldTime) {
  time->SetLocalScale(0);
  Push({0, 1}, 10);
  EXPECT_EQ(Position(), glm::vec3(0));
}

TEST_F(FieldWalk, SlidesAlongWallsAndEdges) {
  Solid({0, 1.5f, 3}, {30, 3, 2});
  Push({0.7f, 0.7f}, 60);
  EXPECT_NEAR(Position().z, 1.5f, 0.02f);
  EXPECT_GT(Position().x, 3);
  Push({0.7f, 0.7f}, 200);
  EXPECT_NEAR(Position().x, 10, 0.1f);
  EXPECT_NEAR(Position().z, 1.5f, 0.02f);
}

TEST_F(FieldWalk, NpcBlocksPlayer) {
  NpcAt({0, 0, 2});
  Push({0, 0.5f}, 120);
  EXPECT_NEAR(Position().z, 1.5f, 0.06f);
}

TEST_F(FieldWalk, NothingPushesPlayerOffTheGround) {
  Solid({8.9f, 1.5f, 4}, {2, 3, 2});
  NpcAt({9.8f, 0, -3});
  Push({1, 0}, 200);
  for (const float way : {1.f, -1.f}) {
    Push({0, way}, 120);
    EXPECT_LT(Position().x, 10.01f) << way;
  }
}

TEST_F(FieldWalk, TapWalksAroundObstacleToNpc) {
  Solid({0, 1.5f, 3}, {4, 3, 1});
  FieldNpc& npc = NpcAt({0, 0, 8});
  int accesses = 0;
  npc.Subscriptions() << npc.ObserverAccessNpc().Subscribe([&](auto) { ++accesses; });

  input.SetEvenType(FieldEventType::MapInEvent);
  Tap(npc.Object());
  Pass(10);
  EXPECT_EQ(Position(), glm::vec3(0));

  input.SetEvenType(FieldEventType::None);
  Tap(npc.Object());
  ASSERT_TRUE(loop.StepUntil([&] { return accesses > 0; }));
  Pass(90);
  EXPECT_EQ(accesses, 1);
  const glm::vec3 way = Position() - npc.Object().Transform().Position();
  EXPECT_NEAR(glm::length(way), 1.9f, 0.15f);
  EXPECT_GT(glm::dot(npc.Object().Transform().Forward(), glm::normalize(way)), 0.98f);
}

TEST_F(FieldWalk, JoystickCancelsAutomaticWalk) {
  Tap(NpcAt({0, 0, 8}).Object());
  Pass(10);
  Push({0, 0.1f}, 1);
  const glm::vec3 stopped = Position();
  Pass(30);
  EXPECT_GT(stopped.z, 0.5f);
  EXPECT_EQ(Position(), stopped);
}

TEST_F(FieldWalk, OnlyPlayerTriggersZones) {
  auto& door = engine::Build<EnterBuilding>(
      {.layout = engine::Layout::Parse(R"({ "@position": [0, 0, 3], "buildingType": "Guild" })")});
  door.Object().Add<engine::BoxCollider>().isTrigger = true;
  auto& zone = door.Object().Add<CollideTriggerEventToPlayer>();
  std::string events;
  door.Subscriptions() << door.ObserverEnterBuilding().Subscribe(
      [&](BuildingType type) { events += engine::EnumName(type); });
  door.Subscriptions() << zone.ObserverTriggerEnter().Subscribe([&](auto) { events += "+"; });
  door.Subscriptions() << zone.ObserverTriggerExit().Subscribe([&](auto) { events += "-"; });

  FieldNpc& npc = NpcAt({0, 0, 3});
  Pass(5);
  npc.Object().Destroy();
  EXPECT_EQ(events, "");
  Push({0, 1}, 50);
  Push({0, -1}, 60);
  EXPECT_EQ(events, "Guild+-+-");
}

TEST_F(FieldWalk, NpcWalksRouteInLoop) {
  auto& npc = At({5, 0, 0}).Add<FieldPathMovingNpc>();
  npc.SetPath({{5, 0, 3}, {5, 0, 0}});
  const auto z = [&] { return npc.Object().Transform().Position().z; };
  for (int round = 0; round < 2; ++round) {
    EXPECT_TRUE(loop.StepUntil([&] { return z() > 2.4f; }));
    EXPECT_TRUE(loop.StepUntil([&] { return z() < 0.6f; }));
  }
}

TEST(FieldMotion, RunsAboveThreshold) {
  const struct {
    float strength;
    MoveType type;
    float speed;
  } cases[] = {{0, MoveType::Idle, 1},
               {0.2f, MoveType::Walk, 0.625f},
               {0.4f, MoveType::Walk, 1.125f},
               {0.7f, MoveType::Run, 0.75f},
               {2, MoveType::Run, 1}};
  for (const auto& c : cases) {
    const FieldMotion motion = FieldPlayerMoveSettings().MotionFor(c.strength);
    EXPECT_EQ(motion.type, c.type) << c.strength;
    EXPECT_NEAR(motion.speed, c.speed, 1e-5) << c.strength;
  }
}

}  // namespace

}  // namespace home
