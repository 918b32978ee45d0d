/*
 * Registers marked controls while they are enabled and runs the hint markers. The code None means
 * no registration. While a guide plays, Update follows IsValid and hides the marker for a while
 * when another control is selected; ShowMarker applies each change.
 */
#include "ui/tutorial_targets/tutorial_targets.h"

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/event_system.h"
#include "ui/tutorial_targets/screen_pointer.h"
#include "ui/tutorial_targets/tutorial_events.h"

namespace ui {
namespace {

constexpr double kGuideHiddenSeconds = 5;

engine::Button& MarkedButton(const engine::Component& target) {
  engine::Button* const button = target.Object().GetInChildren<engine::Button>();
  if (!button) throw engine::NullReference(target.Object().Path() + " is a tutorial target without a button.");
  return *button;
}

}  // namespace

void TutorialEventTarget::Enabled() {
  // Cleared first, because Add runs before the assignment and would reject a code that the old
  // handle still holds.
  registration.Clear();
  const auto value = ParseTutorialEvCode(code);
  if (value != TutorialEvCode::None) registration = TutorialEventSystem::Add(value, CreateEvent());
}

std::shared_ptr<ITutorialEvent> TutorialClickTarget::CreateEvent() const {
  return std::make_shared<TutorialClick>(Rectangle(), MarkedButton(*this), isIgnoreClick);
}

std::shared_ptr<ITutorialEvent> TutorialPointTarget::CreateEvent() const {
  return std::make_shared<TutorialPoint>(Rectangle());
}

void TutorialGuideTarget::Enabled() {
  const auto value = ParseTutorialEvCode(code);
  if (value != TutorialEvCode::None) registration = TutorialEventSystem::AddGuide(value, *this);
}

void TutorialGuideTarget::Play() {
  // A repeated call must not bring back a marker that is hidden by the delay.
  if (std::exchange(isPlaying, true)) return;
  isValid = IsValid();
  ShowMarker(isValid);
}

void TutorialGuideTarget::Stop() {
  isPlaying = false;
  if (marker) marker->SetActive(false);
}

void TutorialGuideTarget::ShowMarker(bool isShown) {
  // Only a selection made after this change counts as new. Otherwise the control that hid the
  // marker would restart the delay in every frame.
  lastSelected = engine::EventSystem::Current().Selected();
  if (isShown) delay = 0;
  if (isShown && !marker) {
    // The arrow points down when unrotated, so 45 degrees turn it to the lower right, inwards from
    // the upper left corner.
    const auto layout =
        engine::Layout::Parse(R"({ "@name": "GuideMarker", "@at": "UpperLeft", "@angles": [0, 0, 45] })");
    marker = engine::Build<ScreenPointer>({.parent = &Object(), .layout = layout}).Object();
  }
  if (marker) marker->SetActive(isShown);
}

void TutorialGuideTarget::Update() {
  if (!isPlaying) return;
  if (IsValid() != isValid) {
    isValid = !isValid;
    ShowMarker(isValid);
  }
  if (!isValid) return;
  if (delay > 0) {
    // With frames of 0.02 seconds, the 5 seconds last about 250 frames, and selecting yet another
    // control starts them again.
    delay -= engine::FrameLoop::Current().Time().delta;
    if (delay <= 0) ShowMarker(true);
  }
  const engine::SceneObject* const selected = engine::EventSystem::Current().Selected();
  if (!selected || lastSelected == selected) return;
  delay = kGuideHiddenSeconds;
  ShowMarker(false);
}

bool TutorialGuideButton::IsValid() const { return MarkedButton(*this).IsInteractable(); }

void TutorialGuideButton::Created() {
  TutorialGuideTarget::Created();
  // The marker then stays hidden until the next Play.
  subscriptions << MarkedButton(*this).ObserveClick().Subscribe([this](auto) { Stop(); });
}

}  // namespace ui
