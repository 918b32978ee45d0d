/*
 * Checks who hears a press of the back key. Listeners form a stack whose top one is called, and
 * the returned handles take them off again, in any order. Other handles block the key or divert it
 * while they live. The tests let listeners write their names into a shared list, which Press
 * returns and empties.
 */
#include "scene/back_key_event.h"

#include <gmock/gmock.h>

#include "app/singleton.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input.h"

namespace scene {
namespace {

class BackKeyTest : public testing::Test {
 protected:
  ~BackKeyTest() override { app::Hanger::ResetProcessState(); }

  BackKeyEvent::Action Note(const std::string& who) {
    return [this, who] { heard.push_back(who); };
  }
  std::vector<std::string> Press() {
    BackKeyEvent::Press();
    return std::exchange(heard, {});
  }

  engine::FrameLoop loop;
  std::vector<std::string> heard;
};

TEST_F(BackKeyTest, CallsTheLastListenerOnly) {
  EXPECT_THAT(Press(), testing::IsEmpty());
  const auto screen = BackKeyEvent::PushEventListenerOnBackKeyClicked(Note("screen"));
  const auto menu = BackKeyEvent::PushEventListenerOnBackKeyClicked(Note("menu"));
  const auto dialog = BackKeyEvent::PushEventListenerOnBackKeyClicked(Note("dialog"));
  EXPECT_THAT(Press(), testing::ElementsAre("dialog"));
  // Takes a listener out of the middle; once the dialog is gone too, the screen is next.
  menu.Dispose();
  const auto busy = BackKeyEvent::IgnoreClick();
  EXPECT_THAT(Press(), testing::IsEmpty());
  busy.Dispose();
  dialog.Dispose();
  EXPECT_THAT(Press(), testing::ElementsAre("screen"));
}

TEST_F(BackKeyTest, CanBeDisabledForAllListeners) {
  const auto screen = BackKeyEvent::PushEventListenerOnBackKeyClicked(Note("screen"));
  // The given action hears the key instead, even though another listener is pushed afterwards.
  const auto script = BackKeyEvent::DisableUntilDisposed(Note("script"));
  const auto later = BackKeyEvent::PushEventListenerOnBackKeyClicked(Note("later"));
  EXPECT_THAT(Press(), testing::ElementsAre("script"));
  const auto movie = BackKeyEvent::DisableUntilDisposed();
  // The blocks overlap, and the key stays dead until the second one is released as well.
  script.Dispose();
  EXPECT_THAT(Press(), testing::IsEmpty());
  movie.Dispose();
  EXPECT_THAT(Press(), testing::ElementsAre("later"));
}

TEST_F(BackKeyTest, ClicksUsableButtonsOnly) {
  const auto screen = BackKeyEvent::PushEventListenerOnBackKeyClicked(Note("screen"));
  auto& button = engine::Build<engine::Button>();
  rx::CompositeDisposable watch;
  watch << button.ObserveClick().Subscribe([this](auto) { heard.push_back("button"); });
  BackKeyEvent::RedirectTo(button).Forget();
  EXPECT_THAT(Press(), testing::ElementsAre("button"));
  // An unusable button swallows the press; it doesn't fall through to the screen below.
  button.SetInteractable(false);
  EXPECT_THAT(Press(), testing::IsEmpty());
  button.SetInteractable(true);
  auto& group = button.Object().Add<engine::CanvasGroup>();
  group.SetInteractable(false);
  EXPECT_THAT(Press(), testing::IsEmpty());
  group.SetInteractable(true);
  button.Object().SetActive(false);
  EXPECT_THAT(Press(), testing::IsEmpty());
  button.Object().Destroy();
  // Destruction takes effect with the frame, after which the redirection is gone and the screen is
  // reached again.
  loop.Step();
  EXPECT_THAT(Press(), testing::ElementsAre("screen"));
}

TEST_F(BackKeyTest, CountsOnceAFrame) {
  const auto screen = BackKeyEvent::PushEventListenerOnBackKeyClicked(Note("screen"));
  const auto watch = WatchBackKey();
  engine::Input::Current().KeyDown(engine::Key::Back);
  // Both inputs fall into the same frame and must count as one press, which is delivered when the
  // loop steps.
  engine::Input::Current().MouseButtonDown(4);  // the side button of the mouse
  EXPECT_THAT(heard, testing::IsEmpty());
  loop.Step();
  loop.Step();
  engine::Input::Current().MouseButtonDown(3);  // the right button
  loop.Step();
  EXPECT_THAT(heard, testing::ElementsAre("screen"));
}

}  // namespace
}  // namespace scene
