#include "ui/lists/row_wheel.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/loop/frame_loop.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"

namespace ui {

void RowWheel::Connect(ScrollView& value, int first) {
  list = value;
  row = first;
  Rest();
}

void RowWheel::MoveTo(int value) {
  row = value;
  scrolledAt = 0;
  list->Area().SetVelocity({0, 0});
  placed = list->GetContentPosition();
}

// Also called after the list's size has changed.
void RowWheel::Rest() {
  list->MoveToTargetIndex(row);
  placed = list->GetContentPosition();
  room = list->Area().Rectangle().Size();
}

void RowWheel::Update() {
  constexpr float kSlow = 100;     // in units a second
  constexpr double kPause = 0.25;  // maximum time between two steps of a mouse wheel
  constexpr float kSharePerSecond = 12;
  if (!list) return;
  if (list->Area().Rectangle().Size() != room) return Rest();
  const auto& time = engine::FrameLoop::Current().Time();
  if (list->GetContentPosition() != placed) {
    placed = list->GetContentPosition();
    scrolledAt = time.unscaled;
    const int middle = list->IndexInMiddle();
    if (std::exchange(row, middle) != middle) chosen.OnNext(middle);
  }

  const float speed = glm::length(list->Area().Velocity());
  const bool isHeld = !engine::Input::Current().Touches().empty();
  if (isHeld || speed > kSlow || (speed == 0 && time.unscaled < scrolledAt + kPause)) return;
  list->Area().SetVelocity({0, 0});
  const glm::vec2 left = list->PositionOf(row) - placed;
  const float share = std::min(1.f, static_cast<float>(time.unscaledDelta) * kSharePerSecond);
  if (left == glm::vec2(0)) return;
  list->MoveToTargetPosition(placed + left * (glm::length(left) < 1 ? 1 : share));
  placed = list->GetContentPosition();
}

}  // namespace ui
