/*
 * Checks that Scenes replaces one set of objects by another over two frames. A scene is a
 * registered function that builds objects; their Created hooks run after it has returned, and Root
 * notes its hooks in the shared list sceneCalls. The fixture registers its scenes before each
 * test, and its Load steps the loop until the scene is there.
 */
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"

using namespace engine;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

std::vector<std::string> sceneCalls;

class Root : public Component {
 protected:
  void Created() override { sceneCalls.push_back(Object().Name() + " created"); }
  void Started() override { sceneCalls.push_back(Object().Name() + " started"); }
  void Destroyed() override { sceneCalls.push_back(Object().Name() + " destroyed"); }
};

std::vector<std::string> TakeSceneCalls() { return std::exchange(sceneCalls, {}); }

class ScenesTest : public testing::Test {
 protected:
  ScenesTest() {
    sceneCalls.clear();
    Scenes::Register("title", [] {
      Build<Root>({.name = "a"});
      // Nothing is created while the scene is still being built, so the hook of a can't run before
      // b exists.
      EXPECT_THAT(sceneCalls, Not(Contains("a created")));
      Build<Root>({.name = "b"});
    });
    Scenes::Register("home", [] { Build<Root>({.name = "c"}); });
    Scenes::Register("broken", [] {
      Build<Root>({.name = "d"});
      // Thrown after d has been built, so the load has something to discard.
      throw Error("no more");
    });
  }
  // Loads a scene, which takes two frames.
  void Load(const char* name) {
    const auto load = Scenes::Load(name);
    loop.Step();
    EXPECT_FALSE(load.IsDone());
    loop.Step();
    EXPECT_TRUE(load.IsDone());
  }
  FrameLoop loop;
};

}  // namespace

TEST_F(ScenesTest, AllObjectsAreCreatedBeforeTheFirstStarts) {
  Load("title");
  EXPECT_THAT(TakeSceneCalls(), ElementsAre("a created", "b created"));
  loop.Step();
  EXPECT_THAT(TakeSceneCalls(), ElementsAre("a started", "b started"));
}

TEST_F(ScenesTest, LoadReplacesThePreviousScene) {
  std::vector<std::string> unloaded;
  Scenes::ObserveUnloaded().Subscribe([&](const std::string& name) { unloaded.push_back(name); }).Forget();
  SceneObject& staying = SceneObject::Make("staying");
  staying.DontDestroyOnLoad();
  Load("title");
  EXPECT_EQ(Scenes::Active(), "title");
  TakeSceneCalls();

  Load("home");
  EXPECT_EQ(Scenes::Active(), "home");
  EXPECT_THAT(unloaded, ElementsAre("title"));
  // a and b start in the first frame of the load, since the old scene goes on until the new one is
  // ready. They are destroyed before c is created.
  EXPECT_THAT(TakeSceneCalls(), ElementsAre("a started", "b started", "a destroyed", "b destroyed", "c created"));
  EXPECT_FALSE(staying.IsDestroyed());
}

TEST_F(ScenesTest, FailedLoadKeepsThePreviousScene) {
  Load("home");
  const auto unknown = Scenes::Load("nowhere");
  // An unknown name fails at once, without a frame.
  EXPECT_TRUE(unknown.HasFailed());
  EXPECT_THROW(unknown.Get(), KeyNotFound);
  EXPECT_EQ(Scenes::Active(), "home");

  const auto broken = Scenes::Load("broken");
  loop.Step();
  EXPECT_THROW(broken.Get(), Error);
  EXPECT_EQ(Scenes::Active(), "home") << "the last scene goes on";
  // d doesn't appear, not even as destroyed, because its Created never ran.
  EXPECT_THAT(TakeSceneCalls(), ElementsAre("c created", "c started"));
}

TEST_F(ScenesTest, CancelledLoadLeavesNoObjects) {
  Load("home");
  {
    // The owned load is cancelled at the end of the block, after one of its two frames.
    const auto cancelled = Scenes::Load("title").Owned();
    loop.Step();
  }
  Load("home");
  // Loading the active scene again replaces it, hence the second c.
  EXPECT_THAT(TakeSceneCalls(), ElementsAre("c created", "c started", "c destroyed", "c created"));
}
