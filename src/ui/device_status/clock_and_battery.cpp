#include "ui/device_status/clock_and_battery.h"

#include "app/clock/app_date_time.h"
#include "app/device/battery.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"

namespace ui {

ClockView::ClockView() = default;
ClockView::~ClockView() = default;

void ClockView::Update() {
  const engine::DateTime now = app::AppDateTime::Now();
  const int64_t minute = app::AppDateTime::ToUnixTime(now) / 60;
  if (std::exchange(shownMinute, minute) != minute) timeText->SetText(engine::Format("{0:H:mm}", now));
}

BatteryView::BatteryView() = default;
BatteryView::~BatteryView() = default;

void BatteryView::Created() {
  subscriptions << app::ObserveBatteryLevel().Subscribe([this](app::BatteryLevel level) {
    unknownObject->SetActive(level == app::BatteryLevel::Unknown);
    lowObject->SetActive(level == app::BatteryLevel::Low);
    middleObject->SetActive(level == app::BatteryLevel::Middle);
    highObject->SetActive(level == app::BatteryLevel::High);
  });
}

}  // namespace ui
