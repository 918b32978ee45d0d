#include "ui/device_status/low_battery_mode_view.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "app/clock/app_date_time.h"
#include "engine/effects/particle_system.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/messages/general_message_view.h"
#include "ui/messages/shown_view.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {
namespace {

double Now() { return engine::FrameLoop::Current().Time().game; }

// Returns the angle between a movement and a swipe to the right; none without a movement.
float AngleToTheRight(glm::vec2 movement) {
  if (movement == glm::vec2(0)) return 0;
  return glm::degrees(std::acos(std::clamp(glm::normalize(movement).x, -1.f, 1.f)));
}

}  // namespace

LowBatteryModeView::LowBatteryModeView() = default;
LowBatteryModeView::~LowBatteryModeView() = default;

rx::Observable<rx::Unit> LowBatteryModeView::ObserveInputOpenDialog() const { return dialogButton->ObserveClick(); }

void LowBatteryModeView::EnableAlertLevelMax(bool isOn) { objAlertLevelMax->SetActive(isOn); }
void LowBatteryModeView::EnableAlertCharacterMax(bool isOn) { objAlertCharacterMax->SetActive(isOn); }
void LowBatteryModeView::EnableAlertAccessoryMax(bool isOn) { objAlertAccessoryMax->SetActive(isOn); }
void LowBatteryModeView::EnableAlertBagMax(bool isOn) { objAlertBagMax->SetActive(isOn); }

void LowBatteryModeView::Created() {
  ShowSwipe(0);
  ShowTime();
  subscriptions << rx::Interval(1, engine::Clock::Unscaled).Subscribe([this](auto) { ShowTime(); }) << Stay().Owned();
}

engine::Task<> LowBatteryModeView::Stay() {
  co_await PlayEnter(tweenInvoker);
  co_await engine::Until([this] { return !*isActive; });
  co_await PlayExit(tweenInvoker);
  Object().Destroy();
}

rx::Disposable LowBatteryModeView::ContinueMode() {
  return rx::Disposable([isActive = isActive] { *isActive = false; });
}

void LowBatteryModeView::ShowTime() {
  const std::string digits = engine::Format("{0:HHmm}", app::AppDateTime::Now());
  if (clock) clock->SetText(digits.substr(0, 2) + ":" + digits.substr(2));
  const engine::Ref<engine::Image>* const images[] = {&imageHourDigits2, &imageHourDigits1, &imageMinuteDigits2,
                                                      &imageMinuteDigits1};
  for (size_t i = 0; i < std::size(images) && spriteNumbers->size() == 10; ++i) {
    (*images[i])->SetSprite(spriteNumbers.Get()[static_cast<size_t>(digits[i] - '0')]);
    (*images[i])->SetNativeSize();
  }
}

void LowBatteryModeView::ShowSwipe(float strength) {
  exitEffect->rateOverTime = maxRateOverTime * strength;
  canvasEmblemEffect->SetAlpha(strength);
}

float LowBatteryModeView::DragSpeed(const engine::PointerEvent& event) const {
  const auto seconds = static_cast<float>(Now() - dragTime);
  return seconds > 0 ? glm::distance(event.position, event.pressPosition) / seconds : 0;
}

void LowBatteryModeView::OnBeginDrag(engine::PointerEvent& event) {
  if (dragPointerId != kNoPointer) return;
  dragPointerId = event.pointerId;
  dragTime = Now();
  lastMovement = {0, 0};
}

void LowBatteryModeView::OnDrag(engine::PointerEvent& event) {
  if (!IsTracked(event)) return;
  lastMovement = event.delta;
  const float speed = event.delta.x > swipeDelta ? DragSpeed(event) : 0;
  ShowSwipe(std::min(speed / swipeSpeed, 1.f));
}

void LowBatteryModeView::OnEndDrag(engine::PointerEvent& event) {
  if (!IsTracked(event)) return;
  dragPointerId = kNoPointer;
  const bool isFar = event.position.x - event.pressPosition.x > swipeDelta;
  isEndRequested = (isFar || DragSpeed(event) >= swipeSpeed) && AngleToTheRight(lastMovement) <= swipeAngle;
  ShowSwipe(isEndRequested ? 1 : 0);
  if (isEndRequested) endRequest.OnNext({});
}

LowBatteryModeView* OpenLowBatteryMode() {
  auto* const layer = FindLayer(scene::Window::Hierarchy::IndicatorUI);
  return layer ? &engine::Instantiate(ResidentView<LowBatteryModeView>(), layer) : nullptr;
}

}  // namespace ui
