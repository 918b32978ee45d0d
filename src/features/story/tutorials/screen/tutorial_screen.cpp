/*
 * Runs the steps of a tutorial on the screen's layers: it dims, opens a hole over a target, points
 * at it, passes touches on and waits for the result. LateUpdate keeps the layers on a moving
 * target, with the mask as the reference for hole and pointer. WaitEvent and WaitForNotification
 * run beside a watcher that ends the wait when the player can't go on. The navigator has its own
 * cycle: set, slide in, speak, slide out.
 */
#include "features/story/tutorials/screen/tutorial_screen.h"

#include "app/busy/connect_indicator.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/rect_transform.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "net/network_events.h"
#include "ui/sounds/in_build_se.h"
#include "ui/tutorial_targets/screen_pointer.h"
#include "ui/tutorial_targets/tutorial_events.h"

namespace story {

using engine::Task;

TutorialScreen::TutorialScreen() = default;
TutorialScreen::~TutorialScreen() = default;

void TutorialScreen::Created() { HideAll(); }

void TutorialScreen::LateUpdate() {
  // The mask moves first, because hole and pointer are placed from its rectangle and would
  // otherwise lag a frame behind.
  screenMask->FollowTarget();
  screenTrigger->FollowTarget();
  if (screenMask->IsShown()) background->SetHole(ScreenBounds(screenMask->Rectangle()), screenMask->CornerRadius());
  if (pointerAnchor) screenPointer->SetTransformAndAnchor(screenMask->Rectangle(), *pointerAnchor);
}

void TutorialScreen::HidePoint() {
  screenMask->Hide();
  // LateUpdate leaves the hole alone once the mask is hidden, so it has to be closed here.
  background->SetHole({}, 0);
  // With an anchor left, the next LateUpdate would place the pointer again.
  pointerAnchor.reset();
  screenPointer->Hide();
}

void TutorialScreen::HideAll() {
  background->SetAlpha(0);
  HidePoint();
  screenTrigger->Hide();
}

void TutorialScreen::Free() {
  HideAll();
  // HideAll only makes the background transparent; it must also be inactive to let taps reach the
  // game.
  background->Active(false);
}

// ---- Targets

Task<> TutorialScreen::MaskTo(Target target, ScreenMask::Shape shape) {
  // A target without a rectangle has nothing to show on the screen, so the step is cancelled.
  if (!target->Rectangle()) throw engine::Cancelled();
  screenMask->SetTransformAndShape(*target->Rectangle(), shape);
  co_await screenMask->DoOpen();
}

Task<> TutorialScreen::PointTo(Target target, ScreenMask::Shape shape, engine::Anchor anchor) {
  co_await MaskTo(std::move(target), shape);
  screenPointer->SetTransformAndAnchor(screenMask->Rectangle(), anchor);
  // Stored after the mask has opened; from here on LateUpdate moves the pointer along.
  pointerAnchor = anchor;
}

Task<> TutorialScreen::WaitEvent(Target target) {
  if (!target->Rectangle()) throw engine::Cancelled();
  screenTrigger->BindToEvent(target);
  // The wait below also ends when the target is destroyed. The flag tells the two apart, and stays
  // true if the use itself destroys the target.
  bool isInvoked = false;
  const auto invoked = target->ObserveInvoke().First().Do([&isInvoked](auto) { isInvoked = true; });
  // While the target is usable the player can act, so the watcher's time doesn't run.
  co_await WaitUnlessStuck(engine::EndOf(invoked.TakeUntil(target->Rectangle()->ObserveDestroyed())),
                           [target] { return target->IsUsable(); });
  screenTrigger->Hide();
  if (!isInvoked) throw engine::Cancelled();
}

Task<> TutorialScreen::PointToAndWaitEvent(Target target, ScreenMask::Shape shape, engine::Anchor anchor) {
  co_await PointTo(target, shape, anchor);
  co_await WaitEvent(target);
  HidePoint();
}

Task<> TutorialScreen::WaitForNotification(Task<> notified) {
  // No target is known here, so the player counts as unable to act. If the notification needs the
  // player to do something in the game, the background must be inactive, or the wait is ended
  // after 12 seconds.
  return WaitUnlessStuck(std::move(notified), [] { return false; });
}

Task<> TutorialScreen::WaitUnlessStuck(Task<> wait, std::function<bool()> canPlayerAct) {
  // The guard stops the watcher as soon as the wait ends in any way.
  const rx::Guard watching(CancelWhenStuck(std::move(canPlayerAct), wait).Owned());
  co_await wait;
}

// Counts how long the player is locked out. The time stops while the tutorial is hidden, lets taps through, or the
// client waits for the network, and is shorter after a refused request.
Task<> TutorialScreen::CancelWhenStuck(std::function<bool()> canPlayerAct, Task<> wait) {
  double patience = 12;
  // A refusal shortens the limit for the rest of this wait. If 5 seconds have already passed, the
  // loop ends at its next check.
  const rx::Guard refusals(net::NetworkEvents::ObserveDidNetworkError().Subscribe([&patience](auto) { patience = 2; }));
  const engine::Weak self(this);
  for (double stuck = 0; stuck < patience;) {
    co_await engine::NextFrame();
    // The screen may have been destroyed during the frame, so this comes before any use of its
    // members.
    if (!self) co_return;
    const bool isLoading =
        app::ConnectIndicator::Instance().IsBusy() || assets::AsyncLoadingManager::Instance().GetRequestListNum() > 0;
    const bool isStuck = background->Object().IsActiveInHierarchy() && !isLoading && !canPlayerAct();
    // One frame that isn't stuck sets the time back to 0: after 11 stuck seconds and a short load,
    // the full limit applies again.
    stuck = isStuck ? stuck + engine::FrameLoop::Current().Time().delta : 0;
  }
  engine::LogWarning("A tutorial was ended because the player couldn't go on.");
  // Nobody awaits this coroutine, so an exception from here wouldn't reach the step. Disposing the
  // shared wait ends it instead.
  wait.Dispose();
}

// ---- Taps

Task<> TutorialScreen::WaitForBackgroundClicked() { return engine::EndOf(background->ObserveClick().First()); }

Task<> TutorialScreen::WaitForSecondsOrUntilBackgroundClicked(double seconds) {
  // Listens before the loop starts, so a click in between counts. With 0 seconds or less the end
  // is already reached.
  const Task<> clicked = WaitForBackgroundClicked();
  const auto now = [] { return engine::FrameLoop::Current().Time().game; };
  const double end = now() + seconds;
  co_await engine::Until([&] { return clicked.IsDone() || now() >= end; });
}

Task<> TutorialScreen::LaunchGuide(const pmaster::FunctionalTutorial& tutorial) {
  co_await background->FadeIn();
  // Taps beside the dialog must not count as background clicks while it is open.
  background->EnableButton(false);
  co_await common::CarouselDialogLauncher::LaunchWithParent(tutorial, Object());
  background->EnableButton(true);
  co_await background->FadeOut();
}

// ---- The navigator

GraphicSpeechBalloon& TutorialScreen::Navigator() const {
  if (!navigator) throw engine::InvalidOperation("Navigator does not exists.");
  return *navigator;
}

Task<> TutorialScreen::SetNavigator(BalloonPreset place, NavigatorPreset speaker) {
  if (navigator) throw engine::InvalidOperation("Navigator already set.");
  TalkerMessage talk{.name = speaker.label, .body = ""};
  // Portrait throws for id 0, so a speaker without a picture skips the load. Until the load is
  // done `navigator` stays unset, so await this function before calling Navigate or
  // AppearNavigator.
  if (speaker.id != 0) talk.graphic = co_await AdventureAssetLoader::LoadPicture(speaker.Portrait());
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
  // Cleared only after the slide; from then on SetNavigator accepts a new speaker.
  navigator = nullptr;
}

}  // namespace story
