// Tests of the life cycle that all dialogs share.

#include "ui/dialogs/base_dialog.h"

#include "app/busy/shared_interactable_mask.h"
#include "engine/errors.h"
#include "engine/scene/scenes.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "support/expected_error.h"
#include "support/heard_sounds.h"
#include "support/pointer.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using testing::ElementsAre;

bool IsInputFree() { return app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None; }

// An animation of half a second in both directions.
const DialogAnimation kSlow{[](engine::SceneObject&) { return engine::Tween::Over(0.5, [](double) {}).Play().Done(); },
                            [](engine::SceneObject&) { return engine::Tween::Over(0.5, [](double) {}).Play().Done(); }};

class BaseDialogTest : public WindowTest {
 protected:
  BaseDialogTest() {
    builder.SetBody("body").SetPositiveButton("ok", Note("pressed")).SetBackKeyButton(BackKeyButton::Positive);
    builder.SetShowedAction(Note("showed")).SetClosedAction(Note("closed")).SetAnimation(kSlow);
  }
  std::function<void()> Note(const std::string& what) {
    return [this, what] { events.push_back(what); };
  }

  std::vector<std::string> events;
  AlertDialog::Builder builder;
};

TEST_F(BaseDialogTest, LocksTheInputDuringItsAnimations) {
  const auto dialog = builder.BuildOnWindow();
  EXPECT_FALSE(IsInputFree());
  EXPECT_THAT(events, ElementsAre());
  Wait(0.6);
  EXPECT_TRUE(IsInputFree());
  EXPECT_THAT(events, ElementsAre("showed"));
  dialog->Close();
  EXPECT_FALSE(IsInputFree());
  Wait(0.6);
  EXPECT_TRUE(IsInputFree());
  EXPECT_TRUE(dialog->IsDisposed());
  EXPECT_THAT(events, ElementsAre("showed", "closed"));
}

TEST_F(BaseDialogTest, ClosesEvenIfItsActionFails) {
  const support::ExpectedError error("broken");
  const auto dialog = builder.SetPositiveButton("ok", [] { throw engine::Error("broken"); }).BuildOnWindow();
  Wait(0.6);
  auto& ok = engine::Part<engine::Button>(*Shown<AlertDialogView>().front(), "positiveButton");
  ok.Click();
  ok.Click();
  Wait(0.6);
  EXPECT_EQ(error.Count(), 1);
  EXPECT_TRUE(dialog->IsDisposed());
}

TEST_F(BaseDialogTest, QuestionCanBeAwaited) {
  for (const bool agrees : {true, false}) {
    const auto question = Confirm("Sure?");
    Wait(1);
    support::Press(agrees ? "positiveButton" : "negativeButton");
    Wait(1);
    EXPECT_EQ(question.Get(), agrees);
  }
}

TEST_F(BaseDialogTest, StaysEnabledWhenTheOneAboveCloses) {
  struct Counter : engine::Component {
    void Disabled() override { ++count; }
    int count = 0;
  };
  const auto lower = builder.BuildOnWindow();
  Wait(0.6);
  auto& counter = Shown<AlertDialogView>().front()->Object().Add<Counter>();
  const auto upper = builder.BuildOnWindow();
  Wait(0.6);
  upper->Close();
  Wait(0.6);
  EXPECT_EQ(counter.count, 0);
}

TEST_F(BaseDialogTest, EndsWithItsSceneUnlessKept) {
  const auto question = Confirm("Sure?");
  const auto kept = builder.KeepAcrossScenes().BuildOnWindow();
  window.Clear();
  Wait(1);
  EXPECT_THROW(question.Get(), engine::Cancelled);
  EXPECT_FALSE(kept->IsDisposed());
}

TEST_F(BaseDialogTest, OriginalsOfOneClassDontShareViews) {
  for (const std::string name : {"plain", "fancy"}) {
    const auto& original = engine::Build<AlertDialogView>({.name = name});
    original.Object().SetActive(false);
    const auto dialog = AlertDialog::Builder(original).SetBackKeyButton(BackKeyButton::Ignore).BuildOnWindow();
    EXPECT_THAT(Shown<AlertDialogView>().front()->Object().Name(), testing::StartsWith(name));
    dialog->Dispose();
  }
}

TEST_F(BaseDialogTest, ClosingTwiceHasNoEffect) {
  const auto dialog = builder.BuildOnWindow();
  dialog->Close();
  dialog->Close();
  Wait(2);
  EXPECT_THAT(events, ElementsAre("showed", "closed")) << "both ways take as long";
  const engine::LogCapture log;
  dialog->Close();
  EXPECT_TRUE(log.Contains("Dialog already disposed!!"));
}

TEST_F(BaseDialogTest, NeedsNoOwnerOnTheWindow) {
  const std::weak_ptr<AlertDialog> dialog = builder.BuildOnWindow();
  Wait(1);
  ASSERT_FALSE(dialog.expired());
  dialog.lock()->Close();
  Wait(1);
  EXPECT_TRUE(dialog.expired());
}

TEST_F(BaseDialogTest, FollowsItsBuildersSettings) {
  builder.BuildOnWindow();
  builder.SetClosedAction(Note("closed later")).SetAnimation(DontMove);
  Wait(1);
  support::Press("positiveButton");
  EXPECT_THAT(events, ElementsAre("showed", "pressed", "closed later"));
}

TEST_F(BaseDialogTest, ClosesWithoutAView) {
  const engine::LogCapture log;
  const auto dialog = builder.Create();
  dialog->Close();
  EXPECT_TRUE(dialog->IsDisposed());
  EXPECT_TRUE(log.Contains("viewObject is null"));
  EXPECT_THAT(events, ElementsAre());
}

TEST_F(BaseDialogTest, EndsDespiteAFailingClosedAction) {
  const engine::LogCapture log;
  const auto dialog = builder.SetClosedAction([] { throw std::runtime_error("no"); }).BuildOnWindow();
  dialog->Close();
  Wait(1);
  EXPECT_TRUE(dialog->IsDisposed());
  EXPECT_TRUE(IsInputFree());
}

TEST_F(BaseDialogTest, TaskWaitsUntilItIsDisposed) {
  const auto dialog = builder.BuildOnWindow();
  const auto waiting = [](auto shown) -> engine::Task<> { co_await shown->UntilDisposed(); }(dialog);
  loop.Step();
  EXPECT_FALSE(waiting.IsDone());
  dialog->Dispose();
  loop.Step();
  EXPECT_TRUE(waiting.IsDone());
  EXPECT_THAT(events, ElementsAre());
}

TEST_F(BaseDialogTest, UnlocksTheScreenIfItEndsWhileOpening) {
  bool isOpen = false;
  const auto watch = window.ObserveDialogActiveChanged().Subscribe([&](bool isActive) { isOpen = isActive; });
  AlertDialog::Builder wrong;
  wrong.SetPositiveButton("ok").SetBackKeyButton(BackKeyButton::Assign);
  EXPECT_THROW(wrong.BuildOnWindow(), engine::ArgumentError);
  EXPECT_FALSE(isOpen);
  const auto pressAtOnce = [](AlertDialogView& view) { engine::Part<engine::Button>(view, "positiveButton").Click(); };
  AlertDialog::Builder hasty(pressAtOnce);
  hasty.SetPositiveButton("ok").SetBackKeyButton(BackKeyButton::Positive).SetAnimation(DontMove).BuildOnWindow();
  EXPECT_FALSE(isOpen);
  watch.Dispose();
}

// The previous scene is unloaded only after the next one has loaded. Dialogs that were open before have already ended.
TEST_F(BaseDialogTest, StaysIfItOpensWhileTheNextSceneLoads) {
  engine::Scenes::Register("shop", [] {});
  engine::Scenes::Register("field", [] {});
  engine::Scenes::Load("shop").Forget();
  while (engine::Scenes::Active() != "shop") loop.Step();
  const auto dialog = builder.BuildOnWindow();
  engine::Scenes::Load("field").Forget();
  while (engine::Scenes::Active() != "field") loop.Step();
  loop.Step();
  EXPECT_FALSE(dialog->IsDisposed());
}

TEST_F(BaseDialogTest, ClickBesideClosesIt) {
  builder.SetAnimation(DontMove).BuildOnWindow();
  Wait(0.3);
  engine::simulation::PressAt({1, 1});
  EXPECT_THAT(events, ElementsAre("showed"));
  Wait(0.3);
  engine::simulation::PressAt({1, 1});
  EXPECT_THAT(events, ElementsAre("showed", "pressed", "closed"));
}

TEST_F(BaseDialogTest, DoubleClickBesideClosesOnlyTheTopOne) {
  builder.SetAnimation(DontMove).BuildOnWindow();
  AlertDialog::Builder above;
  above.SetPositiveButton("ok").SetBackKeyButton(BackKeyButton::Positive).SetAnimation(DontMove);
  const auto dialog = above.BuildOnWindow();
  Wait(0.6);
  engine::simulation::PressAt({1, 1});
  Wait(0.2);
  EXPECT_TRUE(dialog->IsDisposed());
  engine::simulation::PressAt({1, 1});
  EXPECT_THAT(events, ElementsAre("showed"));
}

TEST_F(BaseDialogTest, ScreenStaysDarkButUsableUntilTheNextOneOpens) {
  builder.SetAnimation(DontMove).BuildOnWindow()->Close();
  Wait(0.05);
  auto& layer = window.GetChild(scene::Window::Hierarchy::Dialog);
  const auto blind = [&] { return layer.GetInChildren<engine::Image>(engine::SceneObject::Which::ActiveOnly); };
  ASSERT_TRUE(blind());
  EXPECT_GT(blind()->Tint().a, 0.9f);
  EXPECT_FALSE(engine::HitTest({1, 1}));

  const auto next = builder.BuildOnWindow();
  Wait(0.3);
  EXPECT_EQ(engine::HitTest({1, 1}), blind());
  EXPECT_EQ(blind()->Tint(), engine::kWhite);
  next->Close();
  Wait(0.2);
  EXPECT_FALSE(blind());
}

TEST_F(BaseDialogTest, ReusesItsView) {
  builder.SetTitle("title").SetAnimation(DontMove).BuildOnWindow()->Close();
  AlertDialog::Builder second;
  second.SetBody("second").SetNegativeButton("no").SetBackKeyButton(BackKeyButton::Negative).BuildOnWindow();
  EXPECT_EQ(window.Object().GetAllInChildren<AlertDialogView>().size(), 1u);
  auto& view = *window.Object().GetInChildren<AlertDialogView>();
  EXPECT_EQ(engine::Part<engine::Text>(view, "body").String(), "second");
  EXPECT_FALSE(engine::Part<engine::Button>(view, "positiveButton").Object().IsActive());
}

TEST_F(BaseDialogTest, PlaysSoundsWhenItOpensAndCloses) {
  support::HeardSounds heard;
  const auto lower = builder.BuildOnWindow(), upper = builder.BuildOnWindow();
  for (const auto& dialog : {upper, lower}) dialog->Close();
  EXPECT_THAT(heard.cues, ElementsAre("se_ui_sys_07", "se_ui_sys_08"));
}

}  // namespace
}  // namespace ui
