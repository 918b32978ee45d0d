#include "ui/carousel/carousel.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/values/rounding.h"
#include "ui/adapters/ui_behaviour_adapter.h"
#include "ui/controls/indicator_group.h"

namespace ui {
namespace {

using engine::FrameLoop;
using engine::RectTransform;
using engine::SceneObject;

constexpr int kMaxFlickedPages = 3;
// In pages: if the position deviates less from the middle, no neighbour is visible.
constexpr float kTolerance = 0.001f;

int Modulo(int value, int by) { return (value % by + by) % by; }

}  // namespace

UICarousel::UICarousel() = default;
UICarousel::~UICarousel() = default;

void UICarousel::Created() {
  const auto move = [this](const engine::Ref<engine::Button>& by, void (UICarousel::*to)()) {
    if (!by) return;
    subscriptions << by->ObserveClick().Subscribe([this, to](auto) {
      if (!isBlocked) (this->*to)();
    });
  };
  move(leftButton, &UICarousel::MovePrev);
  move(rightButton, &UICarousel::MoveNext);
  if (button) {
    subscriptions << UIBehaviourAdapter(button.Get()).ObservePointerDown().Subscribe([this](auto) {
      pressedPage = isBlocked ? NearestPage() : page;  // the position is outdated after a change of size
    });
  }
  subscriptions << engine::AppServices().life.ObservePause().Subscribe([this](bool isPaused) {
    // A paused app doesn't notice when the finger is lifted.
    if (isPaused && drag) EndDrag();
  });
}

rx::Observable<int> UICarousel::ObserveIndexOfClickedNode() const {
  if (!button) return rx::Never<int>();
  return button->ObserveClick().Where([this](auto) { return !drag && pageCount > 0; }).Select([this](auto) {
    return IndexOf(pressedPage);
  });
}

// ---- Pages.

void UICarousel::Setup(int count, int index) { SetupPages(count, index, false); }

void UICarousel::SetupRange3(int count, int index) {
  if (nodes.size() < 3) engine::LogWarning(engine::Format("Out of node count {0}/{1}.", nodes.size(), nodes.size()));
  SetupPages(count, index, true);
}

void UICarousel::SetupPages(int count, int index, bool withNeighbours) {
  drag.reset();
  pageCount = std::max(count, 0);
  pressedPage = index;
  showsNeighbours = withNeighbours;
  isBlocked = false;
  autoDeltaTime = 0;
  for (const auto node : nodes) node->SetActive(pageCount > 0);
  Center(index);
}

int UICarousel::IndexOf(int of) const {
  if (pageCount < 2) return of == 0 ? pageCount - 1 : -1;
  return Modulo(of, pageCount);
}

SceneObject* UICarousel::NodeOf(int of) const {
  const int count = static_cast<int>(nodes.size());
  return count > 0 ? nodes[static_cast<size_t>(Modulo(of + startNodeIndex, count))].Get() : nullptr;
}

float UICarousel::Step() const { return std::max(1.f, content->Size().x + spacing->x); }
float UICarousel::Position() const { return -content->AnchoredPosition().x / Step(); }

int UICarousel::NearestPage() const { return engine::TruncateTo<int>(std::round(Position())); }

void UICarousel::SetPosition(float position) {
  content->SetAnchoredPosition({-position * Step(), content->AnchoredPosition().y});
  // The page changes when the middle of the next one is reached.
  if (position >= static_cast<float>(page + 1)) SetPage(engine::TruncateTo<int>(std::floor(position)));
  if (position <= static_cast<float>(page - 1)) SetPage(engine::TruncateTo<int>(std::ceil(position)));
  ShowPages();
  ShowDepth();
}

void UICarousel::Center(int on) {
  slide.Clear();
  visible = {};
  const int count = static_cast<int>(nodes.size()), first = on - (count - 1) / 2;
  for (int at = first; at < first + count; ++at) {
    if (SceneObject* const node = NodeOf(at))
      RectTransform::Of(*node).SetAnchoredPosition({static_cast<float>(at) * Step(), 0});
  }
  SetPage(on);
  SetPosition(static_cast<float>(on));
}

void UICarousel::SetPage(int next) {
  page = next;
  ShowNavigation();
}

void UICarousel::Resume() {
  if (pageCount == 0) return;
  isBlocked = false;
  autoDeltaTime = 0;
  Center(IndexOf(page));
}

// ---- Display.

void UICarousel::ShowPages() {
  const float position = Position();
  Range now{engine::TruncateTo<int>(std::floor(position + kTolerance)),
            engine::TruncateTo<int>(std::ceil(position - kTolerance))};
  if (showsNeighbours) {
    const int middle = NearestPage();
    now = {middle - 1, middle + 1};
  }
  const Range before = std::exchange(visible, now);
  for (int left = before.first; left <= before.last; ++left) {
    if (!now.Contains(left)) disappeared.OnNext(IndexOf(left));
  }
  for (int come = now.first; come <= now.last; ++come) {
    SceneObject* const node = before.Contains(come) ? nullptr : NodeOf(come);
    if (!node) continue;
    RectTransform::Of(*node).SetAnchoredPosition({static_cast<float>(come) * Step(), 0});
    if (pageCount > 0 || showsNeighbours) appeared.OnNext({IndexOf(come), node});
  }
}

void UICarousel::ShowDepth() const {
  if (scaleRange == glm::vec2(1, 1)) return;
  for (const auto node : nodes) {
    const float place = RectTransform::Of(*node).AnchoredPosition().x / Step();
    const float distance = std::abs(place - Position());
    const float scale = std::lerp(scaleRange->x, scaleRange->y, 1 - std::min(distance, 1.f));
    node->Transform().SetLocalScale({scale, scale, 1});
    auto* const group = scaleRangeMinOverFade ? node->Get<engine::CanvasGroup>() : nullptr;
    if (group) group->SetAlpha(std::clamp(2 - distance, 0.f, 1.f));
  }
}

void UICarousel::ShowNavigation() const {
  const int index = IndexOf(page);
  if (leftButton && rightButton) {
    leftButton->Object().SetActive(pageCount > 1);
    rightButton->Object().SetActive(pageCount > 1);
    leftButton->SetInteractable(loop || index > 0);
    rightButton->SetInteractable(loop || index < pageCount - 1);
  }
  if (!indicator) return;
  indicator->Object().SetActive(pageCount > 1);
  if (pageCount < 2) return;
  indicator->SetMax(static_cast<uint32_t>(pageCount));
  indicator->SetIndicator(static_cast<size_t>(index));
}

// ---- Movement.

void UICarousel::MoveNext() {
  if (loop || IndexOf(page) < pageCount - 1) SlideTo(page + 1);
}

void UICarousel::MovePrev() {
  if (loop || IndexOf(page) > 0) SlideTo(page - 1);
}

void UICarousel::SlideTo(int to) {
  if (pageCount < 2) return;
  isBlocked = true;
  slide.Clear();
  auto way = engine::Tween::FromTo(Position(), static_cast<float>(to), duration, [this](float at) { SetPosition(at); });
  way.SetEase({engine::Ease::Custom, 0, curve}).OnComplete([this, to] {
    SetPosition(static_cast<float>(to));
    SetPage(to);
    isBlocked = false;
    autoDeltaTime = 0;
  });
  slide = way.Play().Owned();
}

void UICarousel::SetAutoSetting(bool enable, float time) {
  isAuto = enable;
  if (time > 0) autoDeltaTime = time;
}

void UICarousel::Update() {
  if (!isAuto || isBlocked) return;
  if (autoDeltaTime > autoInterval) return MoveNext();
  autoDeltaTime += static_cast<float>(FrameLoop::Current().Time().delta);
}

void UICarousel::OnBeginDrag(engine::PointerEvent& event) {
  if (pageCount < 2 || drag) return;
  isBlocked = true;
  slide.Clear();
  drag = Drag{event.pointerId, FrameLoop::Current().Time().game, NearestPage()};
}

void UICarousel::OnDrag(engine::PointerEvent& event) {
  if (!drag || drag->pointerId != event.pointerId) return;
  const uint64_t frame = FrameLoop::Current().Time().frame;
  if (std::exchange(drag->movedFrame, frame) != frame) drag->movement = {0, 0};
  drag->movement += event.delta;

  float position = Position() - event.delta.x / Step();
  if (!loop) position = std::clamp(position, 0.f, static_cast<float>(pageCount - 1));
  const int before = page;
  SetPosition(position);
  if (page != before) drag->page = page;
}

void UICarousel::OnEndDrag(engine::PointerEvent& event) {
  if (!drag || drag->pointerId != event.pointerId) return;
  const auto target = SwipedTo(event.position - event.pressPosition);
  if (!target) return EndDrag();
  drag.reset();
  SlideTo(loop ? *target : std::clamp(*target, 0, pageCount - 1));
}

void UICarousel::EndDrag() {
  drag.reset();
  SlideTo(NearestPage());
}

// Returns the page to which the player swiped; none if the finger was only lifted.
std::optional<int> UICarousel::SwipedTo(glm::vec2 distance) const {
  const auto& time = FrameLoop::Current().Time();
  // If the finger rested before it was lifted, that isn't a swipe.
  const glm::vec2 movement = time.frame - drag->movedFrame > 1 ? glm::vec2(0) : drag->movement;
  if (movement.x == 0) return {};
  const double speed =
      distance.x * movement.x > 0 ? glm::length(distance) / std::max(1e-3, time.game - drag->begin) : 0;
  if (std::abs(movement.x) < swipeDelta && speed < swipeSpeed) return {};
  if (glm::degrees(std::atan2(std::abs(movement.y), std::abs(movement.x))) > swipeAngle) return {};
  const int pages = std::clamp(engine::TruncateTo<int>(std::ceil(speed / swipeMulSpeed)), 1, kMaxFlickedPages);
  return movement.x > 0 ? drag->page - pages : drag->page + pages;
}

}  // namespace ui
