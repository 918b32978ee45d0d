/*
 * Draws the layers of the tutorial screen and hands touches on to the target. Mask and trigger
 * each hold a target and lay themselves over its screen bounds, while the background draws its
 * dimming around the last hole it was given. The layers don't know each other: their owner must
 * call FollowTarget repeatedly and pass the mask's bounds and corner radius to SetHole.
 */
#include "features/story/tutorials/screen/screen_parts.h"

#include <glm/common.hpp>
#include <numbers>

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/plate.h"
#include "engine/ui/rect_transform.h"
#include "ui/tutorial_targets/tutorial_events.h"

namespace story {
namespace {

using engine::Rect;

void CoverWith(engine::RectTransform& cover, glm::vec2 center, glm::vec2 size) {
  cover.SetSize(size);
  cover.Object().Transform().SetPosition({center, 0});
}

// Fills the area between a rounded corner and its rectangle. The signs of `inwards` point to the rectangle's centre.
void AddCornerFill(engine::UiMesh& mesh, glm::vec2 corner, glm::vec2 inwards, float radius, engine::Color32 color) {
  constexpr int kSegments = 8;
  // Runs along a quarter circle whose centre lies `radius` inwards on both axes. For corner (0,
  // 0), inwards (1, 1) and radius 20, step 0 is (0, 20), step 4 about (5.9, 5.9) and step 8 (20,
  // 0).
  const auto onArc = [&](int step) {
    const float angle = std::numbers::pi_v<float> / 2 * static_cast<float>(step) / kSegments;
    return corner + inwards * radius * (1.f - glm::vec2(std::cos(angle), std::sin(angle)));
  };
  for (int step = 0; step < kSegments; ++step) {
    // Each triangle joins the corner to one piece of the arc. With radius 0 they all collapse into
    // the corner and draw nothing.
    for (const glm::vec2 point : {corner, onArc(step), onArc(step + 1)})
      mesh.push_back({.position = {point, 0}, .color = color});
  }
}

}  // namespace

// Takes the minimum and maximum over the corners, so a rotated target gives the upright box around
// it.
Rect ScreenBounds(const engine::RectTransform& rectangle) {
  const auto corners = rectangle.WorldCorners();
  glm::vec3 min = corners[0], max = corners[0];
  for (const glm::vec3& corner : corners) {
    min = glm::min(min, corner);
    max = glm::max(max, corner);
  }
  return Rect::Between(min, max);
}

// ---- Background

// A plain engine::Button, without the ui components, so that the input lock doesn't apply to it.
void TutorialBackground::Created() {
  SetRaycastTarget(true);
  auto& button = Object().Add<engine::Button>();
  // The same white for each state, so that pressing or disabling the button doesn't tint the
  // dimming.
  button.SetColors({engine::kWhite, engine::kWhite, engine::kWhite, engine::kWhite});
  subscriptions << button.ObserveClick().Subscribe([this](auto) { clicked.OnNext({}); });
}

bool TutorialBackground::IsActive() const { return Object().IsActive(); }

void TutorialBackground::Active(bool isActive) { Object().SetActive(isActive); }

void TutorialBackground::EnableButton(bool isEnabled) { Object().Get<engine::Button>()->SetEnabled(isEnabled); }

void TutorialBackground::SetAlpha(float alpha) { SetColor(Color().WithAlpha(std::clamp(alpha, 0.f, 1.f))); }

engine::Task<> TutorialBackground::Fade(float alpha, float seconds) {
  const auto dim = [this](float value) { SetAlpha(value); };
  // Starts at the current alpha, so a fade that follows an unfinished one doesn't jump.
  return engine::Tween::FromTo(Color().a, alpha, seconds, dim).SetTarget(this).Play().Done();
}

void TutorialBackground::SetHole(const Rect& area, float cornerRadius) {
  const Rect local = Rect::Between(Rectangle().FromScreen(area.Min()), Rectangle().FromScreen(area.Max()));
  // The hole is set again in each frame while the mask is shown; this skips rebuilding the mesh
  // when nothing has moved.
  if (local == hole && cornerRadius == holeRadius) return;
  hole = local;
  holeRadius = cornerRadius;
  SetVerticesDirty();
}

void TutorialBackground::BuildMesh(engine::UiMesh& mesh, const Rect& place) const {
  // Clamping keeps the grid lines in order when the hole reaches past the edge. With a background
  // from 0 to 1000 and a hole from -50 to 200, the lines are 0, 0, 200 and 1000, and the left
  // column is empty.
  const glm::vec2 min = place.Clamp(hole.Min()), max = place.Clamp(hole.Max());
  const engine::Color32 color = Color().ToBytes();
  const engine::GridLines grid{{place.x, min.x, max.x, place.XMax()}, {place.y, min.y, max.y, place.YMax()}};
  engine::AddNineSlices(mesh, grid, {}, color, false);
  // The nine slices leave a hole with square corners; these four fills round it. They use the
  // unclamped hole, so the rounding stays at its true corners.
  AddCornerFill(mesh, hole.Min(), {1, 1}, holeRadius, color);
  AddCornerFill(mesh, {hole.x, hole.YMax()}, {1, -1}, holeRadius, color);
  AddCornerFill(mesh, {hole.XMax(), hole.y}, {-1, 1}, holeRadius, color);
  AddCornerFill(mesh, hole.Max(), {-1, -1}, holeRadius, color);
}

// ---- Mask

void ScreenMask::SetTransformAndShape(engine::RectTransform& target, Shape value) {
  followed = target;
  shape = value;
  // Reset before the mask is shown and placed, or it would appear at the size left from the last
  // target.
  openShare = 0;
  Object().SetActive(true);
  FollowTarget();
}

engine::Task<> ScreenMask::DoOpen() {
  const auto open = [this](float share) {
    openShare = share;
    // Applies the new share at once. FollowTarget also reads the target's place anew, so the hole
    // can open over a moving target.
    FollowTarget();
  };
  return engine::Tween::FromTo(openShare, 1.f, duration.Get(), open)
      .SetEase(engine::Ease::OutQuad)
      .SetTarget(this)
      .Play()
      .Done();
}

void ScreenMask::Hide() {
  followed = nullptr;
  Object().SetActive(false);
}

bool ScreenMask::IsShown() const { return Object().IsActive(); }

float ScreenMask::CornerRadius() const {
  constexpr float kRectangleRadius = 20;
  const glm::vec2 size = Rectangle().Size();
  const float round = std::min(size.x, size.y) / 2;
  // The radius is at most half the shorter side, so the corners never overlap while the mask is
  // still small. A mask of 100 x 60 gets 30 as a circle and 20 as a rectangle; at 24 x 16 both get
  // 8.
  return shape == Shape::Circle ? round : std::min(round, kRectangleRadius);
}

void ScreenMask::FollowTarget() {
  // When the target is destroyed, the mask stays at its last place.
  if (!followed) return;
  const Rect bounds = ScreenBounds(*followed);
  // The margin is split between both sides. A target of 100 x 60 with the default offset gives 120
  // x 80 when open, and 60 x 40 at share 0.5.
  CoverWith(Rectangle(), bounds.Center(), (bounds.Size() + buttonSizeOffset.Get()) * openShare);
}

void ScreenMask::BuildMesh(engine::UiMesh& mesh, const Rect& place) const {
  // Only the edge is visible; the clear inside shows the target through the hole.
  engine::AddPlate(mesh, place, engine::kClear, {.radius = CornerRadius(), .edge = Color(), .edgeWidth = 4});
}

// ---- Trigger

void ScreenTrigger::BindToEvent(std::shared_ptr<ui::ITutorialEvent> value) {
  target = std::move(value);
  // The trigger has no mesh of its own, but has to catch the touches that the background would
  // otherwise take.
  SetRaycastTarget(true);
  Object().SetActive(true);
  FollowTarget();
}

void ScreenTrigger::Hide() {
  target = nullptr;
  Object().SetActive(false);
}

void ScreenTrigger::FollowTarget() {
  if (!target || !target->Rectangle()) return;
  // No margin here, unlike the mask: only the target's own area passes touches on.
  const Rect bounds = ScreenBounds(*target->Rectangle());
  CoverWith(Rectangle(), bounds.Center(), bounds.Size());
}

void ScreenTrigger::OnPointerClick(engine::PointerEvent& event) {
  // The copy keeps the target alive during the call, because handling the touch can lead to Hide,
  // which resets `target`. The other pointer functions do the same.
  if (const auto handler = target) handler->OnPointerClick(event);
}

void ScreenTrigger::OnPointerDown(engine::PointerEvent& event) {
  if (const auto handler = target) handler->OnPointerDown(event);
}

void ScreenTrigger::OnPointerUp(engine::PointerEvent& event) {
  if (const auto handler = target) handler->OnPointerUp(event);
}

void ScreenTrigger::OnPointerEnter(engine::PointerEvent& event) {
  if (const auto handler = target) handler->OnPointerEnter(event);
}

void ScreenTrigger::OnPointerExit(engine::PointerEvent& event) {
  if (const auto handler = target) handler->OnPointerExit(event);
}

void ScreenTrigger::OnDrag(engine::PointerEvent& event) {
  if (const auto handler = target) handler->OnDrag(event);
}

}  // namespace story
