#include "engine/ui/scroll_area.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/slider.h"

namespace engine {
namespace {

// The share of the speed that is left after a second, and the speed at which scrolling stops.
constexpr double kGlide = 0.135;
constexpr float kSlowest = 1;
// Below this speed the content seems to stand still, so that players can aim at it.
constexpr float kSeenToMove = 60;

// Returns the relative position: 0 at the low end of the content, 1 at the high end.
float Position(float viewMin, float viewSize, float min, float size, float fitting) {
  const float hidden = size - viewSize;
  return hidden > 0 ? (viewMin - min) / hidden : fitting;
}

// Returns how far the content must move back to leave no empty space beside it.
float Excess(float viewMin, float viewMax, float min, float max, bool fromTop) {
  if (max - min <= viewMax - viewMin) return fromTop ? viewMax - max : viewMin - min;
  if (min > viewMin) return viewMin - min;
  return max < viewMax ? viewMax - max : 0;
}

}  // namespace

ScrollArea::ScrollArea() {
  subscriptions << [this] { scrolled.OnCompleted(); };
}
ScrollArea::~ScrollArea() = default;

void ScrollArea::Created() {
  if (viewport) viewport->Object().GetOrAdd<RectMask>();
  const auto follow = [this](Scrollbar* bar, void (ScrollArea::*move)(float)) {
    if (!bar) return;
    subscriptions << bar->ObserveValue().Skip(1).Subscribe([this, move](float value) {
      if (!showing) (this->*move)(value);
    });
  };
  follow(horizontalScrollbar.Get(), &ScrollArea::SetHorizontalPosition);
  follow(verticalScrollbar.Get(), &ScrollArea::SetVerticalPosition);
}

void ScrollArea::Started() {
  lastContent = ContentInView();
  lastView = View().Rect();
  ShowPosition();
}

RectTransform* ScrollArea::Viewport() const { return viewport.Get(); }
RectTransform* ScrollArea::Content() const { return content.Get(); }
Scrollbar* ScrollArea::VerticalScrollbar() const { return verticalScrollbar.Get(); }
void ScrollArea::SetContent(RectTransform* value) {
  content = value;
  velocity = {0, 0};
}

void ScrollArea::SetDirections(bool horizontally, bool vertically) {
  horizontal = horizontally;
  vertical = vertically;
}

const RectTransform& ScrollArea::View() const { return viewport ? *viewport : Rectangle(); }

Rect ScrollArea::ContentInView() const {
  if (!content) return {};
  const Transform& view = View().Object().Transform();
  const auto corners = content->WorldCorners();
  return Rect::Between(view.InverseTransformPoint(corners[0]), view.InverseTransformPoint(corners[2]));
}

glm::vec2 ScrollArea::NormalizedPosition() const {
  const Rect view = View().Rect(), all = ContentInView();
  return {Position(view.x, view.width, all.x, all.width, 0), Position(view.y, view.height, all.y, all.height, 1)};
}

void ScrollArea::SetNormalizedPosition(glm::vec2 value) {
  const Rect view = View().Rect(), all = ContentInView();
  const glm::vec2 hidden = glm::max(all.Size() - view.Size(), glm::vec2(0));
  velocity = {0, 0};
  MoveContent((NormalizedPosition() - value) * hidden);
}

void ScrollArea::MoveContent(glm::vec2 distance) {
  if (content && distance != glm::vec2(0)) content->SetAnchoredPosition(content->AnchoredPosition() + distance);
}

glm::vec2 ScrollArea::DistanceBack(glm::vec2 after) const {
  const Rect view = View().Rect();
  Rect all = ContentInView();
  all.x += after.x;
  all.y += after.y;
  return {horizontal ? Excess(view.x, view.XMax(), all.x, all.XMax(), false) : 0,
          vertical ? Excess(view.y, view.YMax(), all.y, all.YMax(), true) : 0};
}

// Beyond the end, the content follows the pointer at half its speed.
void ScrollArea::Pull(glm::vec2 distance) {
  distance *= glm::vec2(horizontal.Get(), vertical.Get());
  MoveContent(distance + (DistanceBack(distance) - DistanceBack({0, 0})) / 2.f);
  pulled = DistanceBack({0, 0}) != glm::vec2(0);
}

void ScrollArea::SpringBack(double seconds) {
  constexpr float kSharePerSecond = 12;
  const glm::vec2 back = DistanceBack({0, 0});
  pulled = glm::length(back) > 1;
  velocity = {0, 0};
  MoveContent(pulled ? back * std::min(1.f, static_cast<float>(seconds) * kSharePerSecond) : back);
}

void ScrollArea::MoveWithin(glm::vec2 distance) {
  distance *= glm::vec2(horizontal.Get(), vertical.Get());
  const glm::vec2 back = DistanceBack(distance);
  if (back.x != 0) velocity.x = 0;
  if (back.y != 0) velocity.y = 0;
  MoveContent(distance + back);
}

// The first touch on a moving list only stops it, instead of pressing an item that happens to pass. Scrollbars are
// still pressed.
void ScrollArea::OnTouch(PointerEvent& event) {
  const bool isSeenToMove = glm::length(std::exchange(velocity, {0, 0})) > kSeenToMove;
  if (isSeenToMove && event.hit->IsInside(View().Object())) event.eligibleForClick = false;
}

void ScrollArea::OnBeginDrag(PointerEvent&) {
  dragging = true;
  velocity = {0, 0};
}

// True if the content is larger than the view, or if it may be pulled beyond its end.
bool ScrollArea::CanScroll(glm::vec2 way) const {
  const int axis = std::abs(way.x) > std::abs(way.y) ? 0 : 1;
  const bool isAllowed = axis == 0 ? horizontal : vertical;
  return isAllowed && (elastic || ContentInView().Size()[axis] > View().Rect().Size()[axis] + 1);
}

void ScrollArea::OnDrag(PointerEvent& event) {
  if (!dragging || !IsActiveAndEnabled()) return;
  elastic ? Pull(event.delta) : MoveWithin(event.delta);
}

void ScrollArea::OnEndDrag(PointerEvent&) { dragging = false; }

void ScrollArea::OnWheel(glm::vec2 notches) {
  constexpr float kUnitsANotch = 120;
  if (dragging) return;
  velocity = {0, 0};
  // Most mice have only one wheel, so it also moves horizontal lists.
  MoveWithin(glm::vec2(vertical ? -notches.x : notches.y - notches.x, -notches.y) * kUnitsANotch);
}

void ScrollArea::Glide(double seconds) {
  if (velocity == glm::vec2(0)) return;
  velocity *= static_cast<float>(std::pow(kGlide, seconds));
  if (glm::length(velocity) < kSlowest) velocity = {0, 0};
  MoveWithin(velocity * static_cast<float>(seconds));
}

void ScrollArea::LateUpdate() {
  const double seconds = FrameLoop::Current().Time().unscaledDelta;
  if (!dragging) pulled ? SpringBack(seconds) : Glide(seconds);

  const Rect view = View().Rect(), all = ContentInView();
  if (dragging && seconds > 0) {
    // The speed is smoothed, so that the finger's last movement doesn't determine it alone.
    const glm::vec2 now = (all.Min() - lastContent.Min()) / static_cast<float>(seconds);
    velocity = glm::mix(velocity, now, std::min(1.0f, static_cast<float>(seconds) * 10));
  }
  if (all == lastContent && view == lastView) return;
  lastContent = all;
  lastView = view;
  ShowPosition();
  scrolled.OnNext(NormalizedPosition());
}

void ScrollArea::ShowPosition() {
  const glm::vec2 position = NormalizedPosition();
  showing = true;
  const auto show = [](Scrollbar* bar, float view, float all, float value) {
    if (!bar) return;
    bar->SetEnabled(all > view);
    bar->SetSize(all > 0 ? view / all : 1);
    bar->SetValue(value);
  };
  show(horizontalScrollbar.Get(), lastView.width, lastContent.width, position.x);
  show(verticalScrollbar.Get(), lastView.height, lastContent.height, position.y);
  showing = false;
}

}  // namespace engine
