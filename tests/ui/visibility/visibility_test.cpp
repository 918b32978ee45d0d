/*
 * Checks how boolean visibility streams start, combine and reach objects. Watch() records what a
 * stream emits, beginning with its value at the time of subscription, and the tests compare this
 * record or the state of the objects that follow the stream. The fixture holds the subscriptions,
 * so they last for the whole test.
 */
#include "ui/visibility/visibility.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/image.h"
#include "ui/visibility/active_to_visibility.h"
#include "ui/visibility/simple_graphic.h"

namespace ui {
namespace {

using engine::Layout;
using engine::SceneObject;
using testing::ElementsAre;

class VisibilityTest : public testing::Test {
 protected:
  // Appends to the one shared list and returns it, so a test that watches several streams in turn
  // has to clear told in between.
  std::vector<bool>& Watch(const rx::Observable<bool>& shown) {
    subscriptions << shown.Subscribe([this](bool isShown) { told.push_back(isShown); });
    return told;
  }

  engine::FrameLoop loop;
  std::vector<bool> told;
  // Declared last and so destroyed first, while told, which the callbacks write to, still exists.
  rx::CompositeDisposable subscriptions;
};

// The layout's default applies only until code sets the state.
TEST_F(VisibilityTest, StartsWithTheLayoutsState) {
  engine::RegisterComponents<engine::Image>();
  const auto layout = Layout::Parse(R"({ "@components": [ { "@type": "Image" } ] })");
  const auto& hidden = engine::Build<SimpleGraphic>({.layout = layout});
  EXPECT_FALSE(hidden.Object().Get<engine::Image>()->IsEnabled());
  // Over() lays the new setting on top of the first layout, which still supplies the Image.
  const auto visible = Layout::Parse(R"({ "visibility": { "defaultState": true } })").Over(layout);
  EXPECT_TRUE(engine::Build<SimpleGraphic>({.layout = visible}).Object().Get<engine::Image>()->IsEnabled());
}

TEST_F(VisibilityTest, CombinesTwoStreams) {
  struct {
    rx::Observable<bool> (*combine)(const rx::Observable<bool>&, const rx::Observable<bool>&);
    // The first value is the one at subscription, and the other four follow the calls below. Sum
    // is true if either is shown, Multiply only if both are, so they differ when just one is
    // shown.
    std::vector<bool> told;
  } cases[] = {{Sum, {false, true, true, true, false}}, {Multiply, {false, false, true, false, false}}};
  for (const auto& c : cases) {
    Visibility first, second;
    told.clear();
    Watch(c.combine(first.ObserveState(), second.ObserveState()));
    first.Show();
    second.Show();
    first.Hide();
    second.Hide();
    EXPECT_EQ(told, c.told);
  }
}

TEST_F(VisibilityTest, IsCopiedToObjects) {
  SceneObject& object = SceneObject::Make("object");
  Visibility source(true), follower;
  subscriptions << StartCopyVisibility(source.ObserveState(), object)
                << StartCopyVisibility(source.ObserveState(), follower);
  EXPECT_TRUE(object.IsActive());
  source.Hide();
  EXPECT_FALSE(object.IsActive());
  EXPECT_THAT(Watch(follower.ObserveState()), ElementsAre(false));
  // The subscription to the source outlives its target, so the following change must cope with an
  // object that has been destroyed.
  object.Destroy();
  source.Show();
}

TEST_F(VisibilityTest, FollowsAnotherObject) {
  auto& follower = engine::Build<ActiveToVisibility>();
  const auto isActive = [&](const char* part) { return engine::Part<SceneObject>(follower, part).IsActive(); };
  // Goes on, off and on again to cover both directions; the change is checked only after a step of
  // the loop.
  for (const bool isOn : {true, false, true}) {
    engine::Part<SceneObject>(follower, "target").SetActive(isOn);
    loop.Step();
    EXPECT_EQ(isActive("objectsOnActive/0"), isOn);
    EXPECT_EQ(isActive("objectsOnNotActive/0"), !isOn);
  }
}

}  // namespace
}  // namespace ui
