#include "ui/tutorial_targets/tutorial_targets.h"

#include "engine/errors.h"
#include "engine/ui/button.h"
#include "engine/ui/event_system.h"
#include "ui/tutorial_targets/screen_pointer.h"
#include "ui/tutorial_targets/tutorial_events.h"
#include "ui/window_test.h"

namespace ui {
namespace {

constexpr auto kQuest = TutorialEvCode::Field_QuestButton;

struct TutorialTargets : WindowTest {
  engine::Button& MarkedButton(const std::string& component) {
    const auto layout =
        engine::Layout::Parse(R"({ "@components": [ { "code": "Field_QuestButton", )" + component + "} ] }");
    return engine::Build<engine::Button>(
        {.parent = &window.GetChild(scene::Window::Hierarchy::Dialog), .layout = layout});
  }
};

TEST_F(TutorialTargets, AreRegisteredWhileActive) {
  engine::Button& button = MarkedButton(R"("@type": "TutorialClickTarget")");
  EXPECT_EQ(TutorialEventSystem::Get(kQuest)->Rectangle(), &button.Rectangle());
  EXPECT_THROW(TutorialEventMaker::BindToButton(button, kQuest).Forget(), engine::InvalidOperation);

  button.Object().SetActive(false);
  EXPECT_THROW(TutorialEventSystem::Get(kQuest), engine::ArgumentError);
  button.Object().SetActive(true);
  EXPECT_TRUE(TutorialEventSystem::Contains(kQuest));
  button.Object().Destroy();
  EXPECT_FALSE(TutorialEventSystem::Contains(kQuest));
}

TEST_F(TutorialTargets, IgnoredClickContinuesTheTutorialOnly) {
  for (const bool isIgnored : {false, true}) {
    engine::Button& button = engine::Build<engine::Button>();
    TutorialClick target(button.Rectangle(), button, isIgnored);
    std::string heard;
    rx::CompositeDisposable subscriptions;
    subscriptions << button.ObserveClick().Subscribe([&](auto) { heard += "button "; });
    subscriptions << target.ObserveInvoke().Subscribe([&](auto) { heard += "tutorial"; });
    engine::PointerEvent click;
    target.OnPointerClick(click);
    EXPECT_EQ(heard, isIgnored ? "tutorial" : "button tutorial");
  }
}

TEST_F(TutorialTargets, NotificationReachesCurrentObserversOnce) {
  int heard = 0;
  TutorialEventSystem::Notify(kQuest);
  TutorialEventSystem::ObserveTakeOne(kQuest).Subscribe([&](auto) { ++heard; }).Forget();
  TutorialEventSystem::Notify(TutorialEvCode::Header_HomeButton);
  EXPECT_EQ(heard, 0);
  TutorialEventSystem::Notify(kQuest);
  TutorialEventSystem::Notify(kQuest);
  EXPECT_EQ(heard, 1);
}

TEST_F(TutorialTargets, GuideIsHiddenWhileOtherControlsAreUsed) {
  TutorialEventSystem::GetGuide(kQuest).Play();
  engine::Button& button = MarkedButton(R"("@type": "TutorialGuideButton")");
  const auto isHinting = [this](double afterSeconds) {
    Wait(afterSeconds);
    return !Shown<ScreenPointer>().empty();
  };
  EXPECT_FALSE(isHinting(0.1));
  TutorialEventSystem::GetGuide(kQuest).Play();
  EXPECT_TRUE(isHinting(0.1));

  engine::EventSystem::Current().Select(&engine::Build<engine::Button>().Object());
  EXPECT_FALSE(isHinting(4.8));
  EXPECT_TRUE(isHinting(0.4));
  button.SetInteractable(false);
  EXPECT_FALSE(isHinting(0.1));
  button.SetInteractable(true);
  EXPECT_TRUE(isHinting(0.1));
  button.Click();
  EXPECT_FALSE(isHinting(6));
}

}  // namespace
}  // namespace ui
