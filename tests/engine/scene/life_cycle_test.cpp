/*
 * Checks when the hooks of a component run and what can still be reached while objects are
 * destroyed. Reporter appends the hooks it gets to the shared list heard, Heard takes and empties
 * that list, and Acting runs a test's own functions inside hooks. The tests act, step the frame
 * loop and compare the list, so entries that aren't taken show up in the next comparison.
 */
#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/instantiate.h"
#include "engine/scene/scene_object.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> heard;

// Records which of its hooks run.
class Reporter : public Component {
 protected:
  void Created() override { Tell("created"); }
  void Enabled() override { Tell("enabled"); }
  void Started() override { Tell("started"); }
  void Update() override { Tell("update"); }
  void Disabled() override { Tell("disabled"); }
  void Destroyed() override { Tell("destroyed"); }

 private:
  void Tell(const std::string& what) { heard.push_back(Object().Name() + ' ' + what); }
};

class Failing : public Component {
 protected:
  void Created() override { throw Error("no wire"); }
  void Update() override { throw Error("no frame"); }
};

// Runs functions of the test in its hooks.
class Acting : public Component {
 public:
  // Set after Add, so onCreated has an effect just where the object is still inactive and Created
  // is yet to run. Empty functions are skipped, as calling them would throw.
  std::function<void()> onCreated, onUpdate, onDestroyed;
  Ref<Reporter> part{this, "part"};

 protected:
  void Created() override {
    if (onCreated) onCreated();
  }
  void Update() override {
    if (onUpdate) onUpdate();
  }
  void Destroyed() override {
    if (onDestroyed) onDestroyed();
  }
};

std::vector<std::string> Heard() { return std::exchange(heard, {}); }

class LifeCycle : public testing::Test {
 protected:
  // Objects left by the previous test still report their end when its loop ends, after its last
  // comparison.
  LifeCycle() { heard.clear(); }
  FrameLoop loop;
};

}  // namespace

TEST_F(LifeCycle, HooksRunInOrder) {
  SceneObject& object = SceneObject::Make("a");
  Reporter& reporter = object.Add<Reporter>();
  EXPECT_THAT(Heard(), ElementsAre("a created", "a enabled"));
  loop.Step();
  EXPECT_THAT(Heard(), ElementsAre("a started", "a update"));

  object.SetActive(false);
  reporter.SetEnabled(false);
  object.SetActive(true);
  loop.Step();
  // One entry for both ways of switching off: disabling the component of an inactive object runs
  // no hook, and activating the object doesn't enable the component again.
  EXPECT_THAT(Heard(), ElementsAre("a disabled"));
  reporter.SetEnabled(true);
  loop.Step();
  EXPECT_THAT(Heard(), ElementsAre("a enabled", "a update"));

  object.Destroy();
  EXPECT_THAT(Heard(), IsEmpty());
  loop.Step();
  EXPECT_THAT(Heard(), ElementsAre("a disabled", "a destroyed"));
}

TEST_F(LifeCycle, AllCreatedHooksRunBeforeTheFirstEnabled) {
  SceneObject& parent = SceneObject::Make("a");
  parent.SetActive(false);
  parent.Add<Reporter>();
  SceneObject::Make("b", &parent).Add<Reporter>();
  EXPECT_FALSE(Instantiate(parent).IsActive());
  loop.Step();
  EXPECT_THAT(Heard(), IsEmpty());
  parent.SetActive(true);
  // The inactive parent held back the hooks of both. Created reaches the whole tree before Enabled
  // begins, so an Enabled hook can rely on the objects below it.
  EXPECT_THAT(Heard(), ElementsAre("a created", "b created", "a enabled", "b enabled"));
}

TEST_F(LifeCycle, FailingHookDoesntStopTheOthers) {
  const LogCapture log;
  SceneObject& object = SceneObject::Make("a");
  object.Add<Failing>();
  object.Add<Reporter>();
  loop.Step();
  loop.Step();
  EXPECT_THAT(Heard(), ElementsAre("a created", "a enabled", "a started", "a update", "a update"));
  // One error from Created and one from each of two updates; a failed Created doesn't keep a
  // component from being updated.
  EXPECT_EQ(log.Entries().size(), 3u);
}

TEST_F(LifeCycle, HandlesBecomeNullAtOnce) {
  SceneObject& object = SceneObject::Make("a");
  const Weak<SceneObject> handle(object);
  const Weak<Reporter> part(object.Add<Reporter>());
  int ended = 0;
  object.Subscriptions() << [&] { ++ended; };
  object.ObserveDestroyed().Subscribe([&](auto) { ended += 10; }).Forget();

  object.Destroy();
  EXPECT_FALSE(handle);
  EXPECT_FALSE(part);
  EXPECT_THROW(part->IsEnabled(), NullReference);
  EXPECT_EQ(ended, 0);
  loop.Step();
  // 1 from the subscription and 10 from the observer, so 11 means that each ran exactly once.
  EXPECT_EQ(ended, 11);
  // The old handle must not refer to a new object in the same memory.
  for (int i = 0; i < 10; ++i) SceneObject::Make("b");
  EXPECT_FALSE(handle);
}

TEST_F(LifeCycle, HooksMayDestroyObjectsDuringActivation) {
  SceneObject& parent = SceneObject::Make("parent");
  parent.SetActive(false);
  Acting& first = parent.Add<Acting>();
  SceneObject& gone = SceneObject::Make("gone", &parent);
  SceneObject& off = SceneObject::Make("off", &parent);
  SceneObject& on = SceneObject::Make("on", &parent);
  for (SceneObject* const child : {&gone, &off, &on}) child->Add<Reporter>();
  first.onCreated = [&] {
    gone.DestroyNow();
    off.SetActive(false);
    SceneObject::Make("new", &parent).Add<Reporter>();
  };
  parent.SetActive(true);
  // gone never had its Created, so its end isn't reported either, and off waits until it is
  // activated. new comes first because its Add runs within the hook, below a parent that is
  // already active.
  EXPECT_THAT(Heard(), ElementsAre("new created", "new enabled", "on created", "on enabled"));
  off.SetActive(true);
  EXPECT_THAT(Heard(), ElementsAre("off created", "off enabled"));
}

TEST_F(LifeCycle, DestroyedObjectReachesItsPartsUntilTheEndOfTheFrame) {
  SceneObject& object = SceneObject::Make("a");
  Acting& acting = object.Add<Acting>();
  acting.part = SceneObject::Make("part", &object).Add<Reporter>();
  const Weak<Reporter> outside(*acting.part);
  bool reached = false;
  acting.onDestroyed = [&] {
    reached = acting.part->Object().Name() == "part" && !outside;
    SceneObject::Make("late", &object).Add<Reporter>();  // is destroyed with its parent, so its hooks never run
  };
  Heard();
  acting.onUpdate = [&] { object.Destroy(); };
  loop.Step();
  EXPECT_TRUE(reached);
  // No update of part: acting is updated first and destroys the object, after which part is
  // skipped in the same frame.
  EXPECT_THAT(Heard(), ElementsAre("part started", "part disabled", "part destroyed"));
}

TEST_F(LifeCycle, ComponentCanBeDestroyedWithoutItsObject) {
  SceneObject& object = SceneObject::Make("a");
  object.Add<Reporter>().Destroy();
  EXPECT_EQ(object.Get<Reporter>(), nullptr);
  object.Add<Reporter>();
  loop.Step();
  // The first reporter is destroyed before a frame begins, so it never starts. The start and
  // update belong to the second, the last two entries to the first.
  EXPECT_THAT(Heard(), ElementsAre("a created", "a enabled", "a created", "a enabled", "a started", "a update",
                                   "a disabled", "a destroyed"));
}

TEST(SceneWorld, EndsWithTheFrameLoop) {
  heard.clear();
  for (int i = 0; i < 2; ++i) {
    const FrameLoop loop;
    Acting& acting = SceneObject::Make("a").Add<Acting>();
    // Creates an object while the world is ending; it must be destroyed as well and not survive
    // into the second round.
    acting.onDestroyed = [] { SceneObject::Make("last").Add<Reporter>(); };
  }
  EXPECT_THAT(Heard(), ElementsAre("last created", "last enabled", "last disabled", "last destroyed", "last created",
                                   "last enabled", "last disabled", "last destroyed"));
}
