/*
 * Checks the stage around the fighters: their places on the map, the battle camera, damage labels,
 * drop boxes, fades and clocks. The fixture builds a map of two areas, a camera joined to it and
 * one model for each side, and time passes only when a test steps the frame loop. Camera tests
 * first choose a camera type and targets, then move models and compare where the camera aims.
 * Labels, boxes and fades are checked at moments before, during and after their run.
 */
#include <gtest/gtest.h>

#include "engine/camera/camera.h"
#include "engine/drawing/font.h"
#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"
#include "engine/ui/text.h"
#include "features/battle/sample_field.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/clock/battle_time_presenters.h"
#include "features/battle/stage/clock/battle_time_views.h"
#include "features/battle/stage/drops/drop_item_presenter.h"
#include "features/battle/stage/drops/drop_item_view.h"
#include "features/battle/stage/labels/damage_label_list_view.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "features/battle/stage/screen/screen_fade_view.h"
#include "features/battle/stage/standing_character.h"
#include "figures/effects/effect.h"
#include "figures/time/time_manager.h"
#include "support/expected_error.h"
#include "ui/window_test.h"

namespace battle {
namespace {

using engine::SceneObject;
using figures::CameraType;

class StageTest : public ui::WindowTest {
 protected:
  // Runs after the member initialisers below, so the map and the camera are already built here.
  StageTest() { camera.SetMapView(map); }
  // The battle's time scale is global state, and a test that changes it must not slow or speed up
  // the next one.
  ~StageTest() override { figures::TimeManager::Reset(); }

  // Advances in whole frames of 0.02 seconds until the time is covered, so Wait(0.5) takes about
  // 25 steps. Rounding can add one, which is why tests keep some distance from the exact moments.
  void Wait(double seconds) {
    for (double time = 0; time < seconds; time += 0.02) loop.Step(0.02);
  }

  // Makes a model whose four nodes are its direct children. They exist before the effect location
  // is added to the model.
  static std::shared_ptr<StandingCharacter> Stand(int16_t id, const glm::vec3& position) {
    SceneObject& model = SceneObject::Make("model");
    for (const char* const node : {"root", "spine", "head", "neck"}) SceneObject::Make(node, &model);
    model.Add<figures::CharacterEffectLocation>();
    model.Transform().SetPosition(position);
    return std::make_shared<StandingCharacter>(id, model);
  }

  // Gives the camera a type and one target on each side, then resets it, so that Aim can be read
  // at once without waiting for the camera to settle.
  void Frame(CameraType type) {
    camera.UpdateStageMasterData({.cameraType = type});
    camera.InitializeTargetAlly({hero});
    camera.InitializeTargetEnemy({monster});
    camera.ResetCamera();
  }
  glm::vec3 Aim() { return engine::Part<SceneObject>(camera, "lookAtTarget").Transform().Position(); }

  // The second area is 30 units ahead and 2 units higher, and has no pattern for a guild's monster.
  BattleStageMapView& map = engine::Build<BattleStageMapView>({.layout = engine::Layout::Parse(R"({ "battleAreaList": [
    { "allyPositionPatterns": [[[0, 0, -3]]], "allyMonsterPositionPatterns": [[[0, 0, -5]]],
      "enemyPositionPatterns": [[[-1, 0, 3], [1, 0, 3]], [[0, 0, 4]]] },
    { "@position": [0, 2, 30], "allyPositionPatterns": [[[0, 0, -3]]], "enemyPositionPatterns": [[[0, 0, 3]]] } ] })")});
  BattleCamera& camera = engine::Build<BattleCamera>();
  const std::shared_ptr<StandingCharacter> hero = Stand(1, {0, 0, -3}), monster = Stand(1001, {0, 0, 3});
};

TEST_F(StageTest, AlliesHaveDifferentSlotsAndThePlayerTheFirst) {
  const struct {
    int player, monster;
    std::vector<int> slots;
  } cases[] = {{2, -1, {1, 2, 0, 3, 4}}, {0, 3, {1, 2, 3, 0, 4}}, {3, 4, {2, 3, 4, 1, 0}}, {1, 2, {2, 1, 0, 3, 4}}};
  // Without a guild's monster the player takes slot 0 and the allies before him move back by one:
  // player 2 gives 1, 2, 0, 3, 4. With a monster, slot 0 is the monster's and the player has slot
  // 1, so player 3 and monster 4 give 2, 3, 4, 1, 0. The others fill the remaining slots in order.
  for (const auto& c : cases) {
    map.SetPlayerIdx(c.player);
    if (c.monster >= 0) map.SetAllyPatternGvg(0, c.monster);
    for (int index = 0; index < 5; ++index) EXPECT_EQ(map.GetAllyIndex(index), c.slots[index]) << c.player;
  }

  // The second area has no pattern for the monster, which is reported but not thrown. Player 1,
  // left from the last case with slot 1, then has slot 0 as if there were no monster.
  const support::ExpectedError error("ally monster battle");
  map.SetAllyPatternGvg(1, 2);
  EXPECT_EQ(map.GetAllyIndex(1), 0);
}

TEST_F(StageTest, EnemyPlacesDependOnTheirNumberAndDistance) {
  // Two entries select the pattern with two points. Enemy 0 takes point 1 at (1, 0, 3), and the
  // distance of 2 moves it to z = 5. It looks towards negative z, where the allies stand.
  map.SetEnemyPosition(0, {{1, 0}, 2});
  EXPECT_EQ(map.GetModelPosition(0, false, 0), glm::vec3(1, 0, 5));
  EXPECT_NEAR(map.GetModelMarker(0, false, 0).Direction().z, -1, 1e-5);
  // A single entry selects the other pattern, whose only point is (0, 0, 4). Index 1 is then out
  // of range, although the wave before had two enemies.
  map.SetEnemyPosition(0, {{0}, 0});
  EXPECT_EQ(map.GetModelPosition(0, false, 0), glm::vec3(0, 0, 4));
  EXPECT_THROW(map.GetModelPosition(0, false, 1), engine::ArgumentOutOfRange);
  EXPECT_THROW(map.GetBattleArea(2), engine::ArgumentOutOfRange);
}

TEST_F(StageTest, StageLocationsIgnoreSidesWithoutModels) {
  using enum figures::StageLocationType;
  // With no model on either side, the centre is the position of the area itself.
  map.UpdateBattleAreaTransform(1);
  EXPECT_EQ(map.GetStageLocation(StageCenter, false), glm::vec3(0, 2, 30));

  // The allies' place is moved before the hero is put there, and the centre follows it as the
  // enemies' side is still empty.
  map.GetParentTransform(true, 2).Transform().SetPosition({0, 5, 20});
  hero->model->SetParent(&map.GetParentTransform(true, 2));
  EXPECT_EQ(map.GetStageLocation(StageCenter, false), glm::vec3(0, 5, 20));
  monster->model->SetParent(&map.GetParentTransform(false, 0));
  // With the flag set, the height is the area's 2 and not the 5 of the allies' place.
  EXPECT_EQ(map.GetStageLocation(StageCenter, true), glm::vec3(0, 2, 10));
  EXPECT_EQ(map.GetStageLocation(AllyRight, false), glm::vec3(50, 5, 20));
}

TEST_F(StageTest, StaticCameraChangesOnlyForBosses) {
  camera.ChangeCameraData(CameraType::Static);
  // The new type is remembered but not applied while the camera is static. ReturnWaveBattleCamera
  // then switches to it.
  camera.UpdateStageMasterData({.cameraType = CameraType::Dynamic2});
  EXPECT_EQ(camera.CameraType(), CameraType::Static);
  camera.ReturnWaveBattleCamera();
  EXPECT_EQ(camera.CameraType(), CameraType::Dynamic2);
  camera.ChangeCameraData(CameraType::Static);
  // A boss takes effect at once, even over a static camera.
  camera.UpdateStageMasterData({.cameraType = CameraType::Boss});
  EXPECT_EQ(camera.CameraType(), CameraType::Boss);
  camera.UpdateStageMasterData({.cameraType = CameraType::Dynamic9});  // a type without settings
  EXPECT_EQ(camera.CameraType(), CameraType::Dynamic1);
}

TEST_F(StageTest, CameraFollowsWithinItsBox) {
  Frame(CameraType::Dynamic1);
  const float start = Aim().z;
  // The hero jumps 43 units ahead, far beyond what the camera may follow. While isStop is set the
  // aim must not react at all, and afterwards it moves by just 1 unit, the edge of its box.
  hero->model->Transform().SetPosition({0, 0, 40});
  hero->flags.isStop = true;
  Wait(1);
  EXPECT_NEAR(Aim().z, start, 0.01);
  hero->flags.isStop = false;
  Wait(3);
  EXPECT_NEAR(Aim().z, start + 1, 0.01);

  // The target's weak reference is empty from here on, so the camera has to hold its aim without
  // reading the model.
  hero->model->Destroy();
  Wait(1);
  EXPECT_NEAR(Aim().z, start + 1, 0.01);
}

TEST_F(StageTest, LastEnemyStaysInTheCamerasView) {
  Frame(CameraType::Dynamic1);
  const float start = Aim().z;
  for (const bool force : {false, true}) {
    // Without force the last enemy stays a target and the aim remains midway between z = -3 and z
    // = 3. With force only the hero is left, so the aim moves 3 units back to him.
    camera.RemoveEnemyTarget(1001, force);
    camera.ResetCamera();
    EXPECT_NEAR(Aim().z, force ? start - 3 : start, 0.01);
  }
}

TEST_F(StageTest, NarrowDisplayWidensTheViewOfTheEntry) {
  SceneObject::Make("lens").Add<engine::Camera>().aspect = 4.f / 3;
  const auto& view = engine::Part<engine::VirtualCamera>(camera, "virtualCamera").fieldOfView;
  Frame(CameraType::Dynamic1);
  camera.SetBattleEntryCamera(0);
  Wait(0.1);
  // The width of a 16:9 view is kept on 4:3: tan(15°) times (16/9) / (4/3) is about 0.357, the
  // tangent of 19.65°, and twice that angle is 39.3°.
  EXPECT_NEAR(view.Get(), 39.3, 0.1);  // it is 30 on a wide display

  camera.ResetBattleEntryCamera(0);
  Frame(CameraType::Boss);
  camera.SetUpdatePause(true);
  Wait(0.1);
  // Compared without tolerance: after the entry's reset nothing of the widening may remain, though
  // the display is still narrow and updates are paused.
  EXPECT_EQ(view.Get(), 34);
}

TEST_F(StageTest, CameraFollowsThePartyBetweenWaves) {
  Frame(CameraType::Dynamic1);
  // The transition is opened and the moving party registered before the camera is told to move.
  camera.WaveTransition(true);
  camera.InitializeTargetAllyWaveMove({hero}, false);
  camera.MoveWaveCamera();
  for (int frame = 0; frame < 100; ++frame) {
    // The hero runs 0.2 units a frame, 10 units a second, and ends at z = 19.8. The aim may lag by
    // 3 units but is no longer held within the 1 unit allowed in battle.
    hero->model->Transform().SetPosition({0, 0, 0.2f * static_cast<float>(frame)});
    loop.Step(0.02);
  }
  EXPECT_NEAR(Aim().z, 20, 3);
}

TEST_F(StageTest, CloseUpCallsItsStopActionUnlessCancelled) {
  Frame(CameraType::Static);
  const float start = Aim().z;
  std::string events;
  const auto play = [&] { camera.StartVanishCamera(monster, [&] { events += "start "; }, [&] { events += "stop"; }); };
  play();
  Wait(0.5);
  // Half a second in, the aim is on the monster at z = 3. Two seconds later it is back where it
  // started.
  EXPECT_NEAR(Aim().z, 3, 0.01);
  Wait(2);
  EXPECT_NEAR(Aim().z, start, 0.01);
  // Released before the next frame, so this close-up calls neither action and the events remain
  // those of the first one.
  play();
  camera.Release();
  Wait(3);
  EXPECT_EQ(events, "start stop");
}

TEST_F(StageTest, SequenceCameraNeverRepeatsAMove) {
  const figures::SequenceCameraDatas moves{{1, {1, 5, 0}, {2, 5, 0}, 1, 1, 0, 0, 100},
                                           {2, {-2, 0, 0}, {-1, 0, 0}, 1, 1, 0, 0, 1}};
  BattleSequenceCamera drift(2);
  drift.Play({}, moves);
  // At 1.5 seconds the value is still zero. The next second passes the 2 given to the constructor,
  // and Update reports the end.
  EXPECT_TRUE(drift.Update(1.5f));
  EXPECT_EQ(drift.GetCameraValue(), glm::vec3(0));
  EXPECT_FALSE(drift.Update(1));
  for (int i = 0; i < 4; ++i) {
    const glm::vec3 before = drift.GetCameraValue();
    drift.Play(before, moves);
    drift.Update(1);
    // A negative product means that x changed sides. One move has only positive x and the other
    // only negative, so they must alternate. The value before must not be zero for this to hold.
    EXPECT_LT(drift.GetCameraValue().x * before.x, 0);
    // The height stays 0 although the first move's vectors have a y of 5.
    EXPECT_EQ(drift.GetCameraValue().y, 0);
  }
}

TEST_F(StageTest, DamageLabelsOutliveTheirModel) {
  SceneObject::Make("lens").Add<engine::Camera>();
  auto& list = engine::Build<DamageLabelListView>();
  const auto shown = [&] { return list.Object().GetAllInChildren<DamageLabelView>(SceneObject::Which::ActiveOnly); };
  list.Play({.value = 12345}, {0, 0, 3}, *monster->model, CharacterSize::M);
  // The label keeps running without its model: it is still there after 0.5 seconds and gone after
  // 1.5.
  monster->model->Destroy();
  Wait(0.5);
  ASSERT_EQ(shown().size(), 1u);
  // Kept to show below that the next label reuses this view instead of building another.
  DamageLabelView* const label = shown()[0];
  EXPECT_EQ(engine::Part<engine::Text>(*label, "number").String(), "12,345");
  Wait(1);
  EXPECT_TRUE(shown().empty());

  list.Play({.type = DamageLabel::Type::Miss}, {0, 0, 3}, map.GetBattleArea(1).Object(), CharacterSize::M);
  list.Play({.value = 1}, {0, 0, -3}, *hero->model, CharacterSize::M);  // behind the camera
  // Only the miss is shown, since the label behind the camera gets no view. The reused view must
  // also hide the number it displayed before.
  EXPECT_EQ(shown(), std::vector{label});
  EXPECT_FALSE(engine::Part<engine::Text>(*label, "number").Object().IsActive());
}

TEST_F(StageTest, DamageLabelsDontTouchEachOther) {
  const engine::ScreenFont font;
  const glm::vec3 spine = monster->model->Transform().Position() + glm::vec3(0, 1, 0);
  // Puts the camera 9 units in front of the spine, so that the labels appear around the middle of
  // the screen.
  SceneObject::Make("lens").Add<engine::Camera>().Object().Transform().SetPosition(spine - glm::vec3(0, 0, 9));
  auto& list = engine::Build<DamageLabelListView>();
  const auto shown = [&] { return list.Object().GetAllInChildren<DamageLabelView>(SceneObject::Which::ActiveOnly); };
  for (int round = 0; round < 20; ++round) {  // places are random
    // Numbers of two to five digits differ in width, so a fixed spacing would not be enough. All
    // four are still visible when their areas are measured, 0.1 to 0.4 seconds after their start.
    for (const int value : {3340, 83, 12480, 216}) {
      list.Play({.value = value, .isEmphasize = true}, spine, *monster->model, CharacterSize::M);
      Wait(0.1);
    }
    std::vector<engine::Rect> areas;
    for (const auto* const label : shown()) {
      const auto& number = engine::Part<engine::Text>(*label, "number");
      const glm::vec2 middle = label->Object().Transform().Position();
      const float gap = number.FontSize() / 4.f;  // about half a digit
      // Half extents of 0.3 give areas of 60 percent of the text's size around its middle.
      const glm::vec2 half = glm::vec2(number.PreferredWidth() + gap, number.FontSize() * 0.7f) * 0.3f;
      areas.push_back(engine::Rect::Between(middle - half, middle + half));
    }
    ASSERT_EQ(areas.size(), 4u);
    for (const engine::Rect& one : areas) {
      // Clamping gives the point of one area that is nearest to the centre of the other. The areas
      // overlap exactly when the other contains that point. Comparing addresses skips an area's
      // comparison with itself.
      for (const engine::Rect& other : areas)
        EXPECT_TRUE(&one == &other || !other.Contains(one.Clamp(other.Center()))) << one.x << " " << other.x;
    }
    // Empties the list so that the next round starts without labels that would take up places.
    list.Clear();
    EXPECT_TRUE(shown().empty());
  }
}

TEST_F(StageTest, DropBoxesAreDelayedAndLimitedToTen) {
  LoadSaveData();
  figures::Effect::Instance().LoadRequestBattleCommon();
  DropItemPresenter drops;
  const auto shown = [] {
    // The boxes are roots of the scene, so searching children isn't needed. The template keyword
    // is required because the type of root depends on the lambda's parameter.
    return std::ranges::count_if(engine::SceneWorld::Current().roots, [](const auto& root) {
      return root->IsActive() && root->template Get<DropItemView>();
    });
  };
  const std::vector colors(7, BoxColor::Gold);
  // Seven colours are requested, but no more than five boxes come out, and none within the first
  // 0.9 seconds.
  drops.Request(monster->model->Transform(), colors);
  Wait(0.9);
  EXPECT_EQ(shown(), 0);
  Wait(0.8);
  EXPECT_EQ(shown(), 5);  // there are five positions

  // Six requests would give 6 * 5 = 30 boxes. The limit is checked in every frame, as a brief
  // excess would be missed by a single check at the end.
  for (int i = 0; i < 6; ++i) drops.Request(monster->model->Transform(), colors);
  for (int frame = 0; frame < 300; ++frame) {
    loop.Step(0.02);
    ASSERT_LE(shown(), 10);
  }
  EXPECT_EQ(shown(), 0);

  drops.Request(monster->model->Transform(), colors);
  Wait(1.2);
  EXPECT_GT(shown(), 0);
  drops.Clear();  // also those that are still to come
  Wait(0.5);
  EXPECT_EQ(shown(), 0);
}

TEST_F(StageTest, FadesFollowTheBattleSpeed) {
  auto& fade = engine::Build<ScreenFadeView>();
  // Nothing covers the screen yet, so there is nothing to fade and the task is done at once.
  EXPECT_TRUE(fade.FadeOut(1).IsDone());
  fade.SetFade();
  // At scale 0 the fade stands still however many frames pass. At scale 2 its one second takes 0.5
  // seconds of frames, within the 0.6 waited.
  figures::TimeManager::SetBattleUiScale(0);
  const auto fading = fade.FadeOut(1);
  Wait(2);
  EXPECT_TRUE(fade.Object().IsActive());
  figures::TimeManager::SetBattleUiScale(2);
  Wait(0.6);
  EXPECT_TRUE(fading.IsDone());
  EXPECT_FALSE(fade.Object().IsActive());
}

TEST_F(StageTest, ClocksShowWholeSecondsAndStopAtZero) {
  SampleField sample;
  auto& limit = engine::Build<BattleBasicTimeLimitView>();
  auto& elapsed = engine::Build<BattleTimeElapsedView>();
  // Declared after the sample field, so the clocks are unsubscribed before the field they observe
  // is destroyed.
  rx::CompositeDisposable clocks;
  clocks << BattleTimeLimitUIPresenter::CreateFromLimitTime(limit, 180, sample.field);
  clocks << BattleTimeElapsedUIPresenter::CreateFromTotalTime(elapsed, sample.field);
  const struct {
    float time;
    const char *left, *passed;
  } cases[] = {{0, "3:00", "0:00"}, {125.9f, "0:55", "2:05"}, {3600, "0:00", "60:00"}};
  for (const auto& c : cases) {
    sample.field.totalBattleTime = c.time;
    EXPECT_EQ(engine::Part<engine::Text>(limit, "time").String(), c.left);
    EXPECT_EQ(engine::Part<engine::Text>(elapsed, "time").String(), c.passed);
  }
}

}  // namespace
}  // namespace battle
