#include "ui/touch/touch_observer.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"

namespace ui {
namespace {

TEST(TouchObserver, FollowsOneTouchAndDetectsAFlick) {
  using enum TouchEventType;
  engine::FrameLoop loop;
  loop.Step();
  auto& observer = engine::Build<TouchObserver>();
  std::vector<TouchEventType> heard;
  const rx::Guard listening(observer.AsObservable().Subscribe([&](const TouchEvent& e) { heard.push_back(e.type); }));
  engine::PointerEvent here{.position = {5, 5}}, beside{.position = {6, 5}};
  observer.OnPointerDown(here);
  observer.OnPointerDown(beside);
  observer.OnPointerUp(here);
  observer.OnPointerClick(here);
  observer.OnDrag(here);
  observer.OnPointerDown(here);
  observer.OnPointerUp(beside);
  observer.OnPointerExit(beside);
  EXPECT_THAT(heard, testing::ElementsAre(Down, Up, Click, Down, Up, Flick, Cancel));
}

}  // namespace
}  // namespace ui
