/*
 * Drives the overlay of a tutorial: a background with a hole around the target, a pointer beside
 * it, a trigger that waits for the target's event, and a speaking navigator. The steps are tasks
 * that a script awaits one after another, while LateUpdate keeps the parts on a moving target. A
 * target that is gone ends a step with Cancelled. The navigator has to be set before it can speak
 * or slide, and is released when it slides out.
 */
#include "features/common/tutorials/screen/tutorial_screen.h"

#include "engine/errors.h"
#include "engine/task/waits.h"
#include "engine/ui/rect_transform.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "ui/sounds/in_build_se.h"
#include "ui/tutorial_targets/screen_pointer.h"
#include "ui/tutorial_targets/tutorial_events.h"

namespace common {

using engine::Task;

TutorialScreen::TutorialScreen()
    : background(this, "background"),
      screenMask(this, "screenMask"),
      popupScenario(this, "popupScenario"),
      screenPointer(this, "screenPointer"),
      screenTrigger(this, "screenTrigger") {}
TutorialScreen::~TutorialScreen() = default;

void TutorialScreen::Created() { HideAll(); }

// The mask follows the target first, because the hole and the pointer are both placed by the
// mask's rectangle.
void TutorialScreen::LateUpdate() {
  screenMask->FollowTarget();
  screenTrigger->FollowTarget();
  if (screenMask->IsShown()) background->SetHole(ScreenBounds(screenMask->Rectangle()), screenMask->CornerRadius());
  if (pointerAnchor) screenPointer->SetTransformAndAnchor(screenMask->Rectangle(), *pointerAnchor);
}

void TutorialScreen::HidePoint() {
  screenMask->Hide();
  // LateUpdate cuts the hole only while the mask is shown, so the last hole would stay if it
  // weren't cleared here.
  background->SetHole({}, 0);
  pointerAnchor.reset();
  screenPointer->Hide();
}

void TutorialScreen::HideAll() {
  background->SetAlpha(0);
  HidePoint();
  screenTrigger->Hide();
}

// HideAll leaves the background active but transparent; this switches it off as well.
void TutorialScreen::Free() {
  HideAll();
  background->Active(false);
}

// ---- Targets

Task<> TutorialScreen::MaskTo(Target target, ScreenMask::Shape shape) {
  if (!target->Rectangle()) throw engine::Cancelled();
  screenMask->SetTransformAndShape(*target->Rectangle(), shape);
  co_await screenMask->DoOpen();
}

Task<> TutorialScreen::PointTo(Target target, ScreenMask::Shape shape, engine::Anchor anchor) {
  co_await MaskTo(std::move(target), shape);
  screenPointer->SetTransformAndAnchor(screenMask->Rectangle(), anchor);
  // Set only after the mask has opened. From here on LateUpdate moves the pointer along, until
  // HidePoint resets the anchor.
  pointerAnchor = anchor;
}

Task<> TutorialScreen::WaitEvent(Target target) {
  // Checked again, since the target can vanish while the mask is opening.
  if (!target->Rectangle()) throw engine::Cancelled();
  screenTrigger->BindToEvent(target);
  bool isInvoked = false;
  // The stream ends either with the first event or with the target's destruction. Both look the
  // same to the awaiting code, so the flag tells them apart.
  co_await engine::EndOf(target->ObserveInvoke()
                             .First()
                             .Do([&isInvoked](auto) { isInvoked = true; })
                             .TakeUntil(target->Rectangle()->ObserveDestroyed()));
  screenTrigger->Hide();
  if (!isInvoked) throw engine::Cancelled();
}

Task<> TutorialScreen::PointToAndWaitEvent(Target target, ScreenMask::Shape shape, engine::Anchor anchor) {
  co_await PointTo(target, shape, anchor);
  co_await WaitEvent(target);
  HidePoint();
}

// ---- Taps

Task<> TutorialScreen::WaitForBackgroundClicked() { return engine::EndOf(background->ObserveClick().First()); }

// Polls the click task instead of awaiting it, so that time can end the wait too: with 3 seconds
// from game time 10, it ends at 13 or at an earlier tap.
Task<> TutorialScreen::WaitForSecondsOrUntilBackgroundClicked(double seconds) {
  const Task<> clicked = WaitForBackgroundClicked();
  const auto now = [] { return engine::FrameLoop::Current().Time().game; };
  const double end = now() + seconds;
  co_await engine::Until([&] { return clicked.IsDone() || now() >= end; });
}

Task<> TutorialScreen::LaunchGuide(const pmaster::FunctionalTutorial& tutorial) {
  co_await background->FadeIn();
  // Keeps taps during the guide from counting as clicks on the background.
  background->EnableButton(false);
  co_await CarouselDialogLauncher::LaunchWithParent(tutorial, Object());
  background->EnableButton(true);
  co_await background->FadeOut();
}

// ---- The navigator

story::GraphicSpeechBalloon& TutorialScreen::Navigator() const {
  if (!navigator) throw engine::InvalidOperation("Navigator does not exists.");
  return *navigator;
}

Task<> TutorialScreen::SetNavigator(story::BalloonPreset place, NavigatorPreset speaker) {
  if (navigator) throw engine::InvalidOperation("Navigator already set.");
  story::TalkerMessage talk{.name = speaker.label, .body = ""};
  // Speaker id 0 has no portrait, so nothing is loaded and only the name is shown.
  if (speaker.id != 0) talk.graphic = co_await story::AdventureAssetLoader::LoadPicture(speaker.Portrait());
  navigator = popupScenario->Setup(place, talk);
}

void TutorialScreen::Navigate(std::string text) { Navigator().UpdateByBody(std::move(text)); }

Task<> TutorialScreen::AppearNavigator() {
  // The slide is started before the sound and awaited after it, so that both run together.
  const Task<> slide = Navigator().PlaySlideIn();
  ui::Play(ui::InBuildSe::NavigatorIn);
  co_await slide;
}

Task<> TutorialScreen::DisappearNavigator() {
  const Task<> slide = Navigator().PlaySlideOut();
  ui::Play(ui::InBuildSe::NavigatorOut);
  co_await slide;
  // Cleared only after the slide, which still needs the balloon. Then SetNavigator may be called
  // again.
  navigator = nullptr;
}

}  // namespace common
