/*
 * Points an arrow at a target and makes it bob. Placement moves the whole object, while Update
 * shifts only the image within it.
 */
#include "ui/tutorial_targets/screen_pointer.h"

#include <array>
#include <cmath>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"

namespace ui {

ScreenPointer::ScreenPointer() = default;
ScreenPointer::~ScreenPointer() = default;

void ScreenPointer::SetTransformAndAnchor(const engine::RectTransform& target, engine::Anchor anchor) {
  // The arrow's direction for each anchor, in degrees counter-clockwise from the right.
  constexpr std::array<float, 9> kDirections{315, 270, 225, 0, 0, 180, 45, 90, 135};
  const auto index = static_cast<size_t>(anchor);
  if (index >= kDirections.size())
    throw engine::ArgumentError(engine::Format("Invalid anchor {0}.", static_cast<int>(anchor)), "anchor");

  const auto corners = target.WorldCorners();
  const glm::vec2 share = engine::PointOf(anchor);
  Object().SetActive(true);
  // The share runs from corner 0 towards corner 3 for x and towards corner 1 for y: (0.5, 0) is
  // the middle between corners 0 and 3.
  Object().Transform().SetPosition(corners[0] + (corners[3] - corners[0]) * share.x +
                                   (corners[1] - corners[0]) * share.y);
  // The unrotated arrow points down, at 270 degrees, hence the 90: direction 270 gives a full
  // turn, and direction 0 gives 90, to the right.
  Object().Transform().SetLocalAngles({0, 0, kDirections[index] + 90});
}

void ScreenPointer::Hide() { Object().SetActive(false); }

void ScreenPointer::Update() {
  constexpr double kBobHeight = 18, kBobSpeed = 4;
  shownSeconds += engine::FrameLoop::Current().Time().unscaledDelta;
  // The absolute sine keeps the offset between 0 and 18, with a bounce about every 0.79 seconds
  // (pi / 4).
  arrow->Rectangle().SetAnchoredPosition({0, kBobHeight * std::abs(std::sin(shownSeconds * kBobSpeed))});
}

}  // namespace ui
