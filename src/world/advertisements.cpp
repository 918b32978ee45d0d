#include "world/advertisements.h"

#include "app/clock/app_date_time.h"
#include "features/economy/passes/rules/advertisement.h"
#include "master/look_up.h"
#include "pmaster/advertising.pb.h"

namespace world {

void CountAdvertisementView(Request& request, uint32_t advertisingId) {
  const auto& slot = Existing(master::Find<pmaster::Advertising>(advertisingId));
  auto& views = (*request.Data().mutable_advertising()->mutable_list())[slot.id()];
  const auto last = app::AppDateTime::TryParseDateTime(views.last_viewed_at());
  const bool isNewPeriod = !last || economy::AdvertisementHelper::CanReset(slot.reset_type(), *last, request.Now());
  const uint32_t count = isNewPeriod ? 0 : views.view_count();
  Require(count < economy::Advertisement(slot).GetMaxCount(), "no advertisement is left");
  views.set_advertising_id(slot.id());
  views.set_view_count(count + 1);
  views.set_last_viewed_at(request.Date());
}

}  // namespace world
