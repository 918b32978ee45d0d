/*
 * Fills one of two balloons with a talk and slides it in or out. Place and visibility hang on one
 * number, the presence: at 0 the balloon is shifted aside, transparent and its message inactive,
 * at 1 it is in place and opaque. Setup only fills a balloon, so the caller starts PlaySlideIn on
 * the one it gets back.
 */
#include "features/story/scenarios/popup_scenario_screen.h"

#include "engine/errors.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"

namespace story {

using engine::RectTransform;
using engine::Task;

void GraphicSpeechBalloon::Created() {
  if (isOnTheRight) message->PutPictureOnTheRight();
  ClearAnimations();
}

void GraphicSpeechBalloon::SetVertical(BalloonPreset::Vertical place) {
  constexpr float kBelowTheHeader = -283;
  if (place == BalloonPreset::Vertical::Keep) return;
  // The edge is anchor, pivot and factor in one: Top gives 1 and an offset of -283, Bottom gives 0
  // and no offset.
  const float edge = place == BalloonPreset::Vertical::Top ? 1 : 0;
  RectTransform& root = RectTransform::Of(Object());
  root.SetAnchors({0, edge}, {1, edge});
  root.SetPivot({0.5f, edge});
  root.SetAnchoredPosition({0, edge * kBelowTheHeader});
}

void GraphicSpeechBalloon::UpdateByEvent(const TalkerMessage& talk) {
  lastEvent = talk;
  message->Show(talk);
  // Storing the new delay drops the earlier one, so the arrow of the last talk can't appear too
  // soon on this one.
  waitArrowDelay = ShowWaitArrowLater().Owned();
}

void GraphicSpeechBalloon::UpdateByBody(std::string body) {
  if (!lastEvent) throw engine::InvalidOperation("Last event is null.");
  UpdateByEvent({lastEvent->name, std::move(body), lastEvent->graphic});
}

Task<> GraphicSpeechBalloon::ShowWaitArrowLater() {
  co_await engine::Seconds(waitArrowSeconds);
  message->ShowWaitArrow(true);
}

Task<> GraphicSpeechBalloon::PlaySlideIn() { return Slide(0, 1); }

Task<> GraphicSpeechBalloon::PlaySlideOut() {
  // The delay has to go first, or it could show the arrow again during the slide.
  waitArrowDelay.Clear();
  message->ShowWaitArrow(false);
  return Slide(1, 0);
}

void GraphicSpeechBalloon::ClearAnimations() {
  sliding.Clear();
  SetPresence(0);
}

Task<> GraphicSpeechBalloon::Slide(float from, float to) {
  auto tween = engine::Tween::FromTo(from, to, 0.25, [this](float share) { SetPresence(share); });
  sliding = tween.SetEase(engine::Ease::OutQuad).SetTarget(this).Play().Owned();
  return tween.Done();
}

void GraphicSpeechBalloon::SetPresence(float share) {
  constexpr float kSlideDistance = 160;
  RectTransform& root = RectTransform::Of(Object());
  // At a share of 0.25 the balloon is 120 units off to its own side. The y from SetVertical is
  // kept.
  root.SetAnchoredPosition(
      {(1 - share) * (isOnTheRight ? kSlideDistance : -kSlideDistance), root.AnchoredPosition().y});
  Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(share);
  message->Object().SetActive(share > 0);
}

GraphicSpeechBalloon& PopupScenarioScreen::Setup(BalloonPreset preset, const TalkerMessage& talk) {
  GraphicSpeechBalloon& balloon = preset.h == BalloonPreset::Horizontal::Right ? *balloonRight : *balloonLeft;
  balloon.SetVertical(preset.v);
  balloon.UpdateByEvent(talk);
  return balloon;
}

void PopupScenarioScreen::Clear() {
  balloonLeft->ClearAnimations();
  balloonRight->ClearAnimations();
}

}  // namespace story
