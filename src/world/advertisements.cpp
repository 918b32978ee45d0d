#include "world/advertisements.h"

#include "app/clock/app_date_time.h"
#include "features/economy/passes/rules/advertisement.h"
#include "pmaster/advertising.pb.h"

namespace world {

void CountAdvertisement(Request& request, proto::AdvertisingType::Enum type) {
  const auto slot = economy::AdvertisementRepository::CreateByType(type);
  Require(slot.IsValid(), "there is no such advertisement");
  auto& views = (*request.Data().mutable_advertising()->mutable_list())[slot.Id()];
  const auto last = app::AppDateTime::TryParseDateTime(views.last_viewed_at());
  const bool isNewPeriod =
      !last || economy::AdvertisementHelper::CanReset(slot.Master().reset_type(), *last, request.Now());
  const uint32_t count = isNewPeriod ? 0 : views.view_count();
  Require(count < slot.GetMaxCount(), "no advertisement is left");
  views.set_advertising_id(slot.Id());
  views.set_view_count(count + 1);
  views.set_last_viewed_at(request.Date());
}

}  // namespace world
