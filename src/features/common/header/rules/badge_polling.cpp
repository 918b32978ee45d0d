#include "features/common/header/rules/badge_polling.h"

#include "app/clock/app_date_time.h"

namespace common {

BadgePolling::BadgePolling() : clock(std::make_shared<app::Clock>(app::AppDateTime::Now())) {
  subscriptions << app::AppDateTime::ObserveTimeAdjusted().Subscribe([this](auto now) { clock->Adjust(now); });
}

void BadgePolling::SetStateWhenBigger(ContentType::Enum type, int state, bool isSetForce) {
  if (isSetForce || state == 0 || GetBadgeState(type) < state) SetState(type, state);
}

rx::Guard BadgePolling::SuspendScope() {
  clock->Suspend();
  return rx::Guard([suspended = std::weak_ptr(clock)] {
    if (const auto alive = suspended.lock()) alive->Resume();
  });
}

}  // namespace common
