/*
 * Works out on request which advertisement slots deserve a badge, from the master rows and the app
 * clock, and keeps no state of its own. One filter, UnseenOffers, serves both the query and the
 * marking, so they agree on which slots count. The observable uses its sources purely as triggers:
 * whatever fires, the answer is computed afresh.
 */
#include "features/economy/passes/rules/advertisement_badge.h"

#include "app/stored_data/stored_context.h"
#include "engine/rx/time.h"
#include "features/economy/passes/rules/advertisement.h"
#include "master/look_up.h"
#include "pmaster/advertising.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/each_row.h"

namespace economy {
namespace {

// The open slots that the player hasn't seen.
master::List<pmaster::Advertising> UnseenOffers(proto::AdvertisingType::Enum type) {
  master::List<pmaster::Advertising> unseen;
  schema::UseEach(master::AllWith<&pmaster::Advertising::ad_type>(static_cast<uint32_t>(type)), [&](const auto* slot) {
    const bool isOpen = app::AppDateTime::IsInRange(app::AppDateTime::Now(), slot->open_date(), slot->end_date());
    if (isOpen && Advertisement(*slot).IsShowBadge()) unseen.push_back(slot);
  });
  return unseen;
}

}  // namespace

rx::Observable<engine::DateTime> AdvertisementDailyResetTimer::ObserveDailyReset() {
  // The hour is watched rather than the time, so a reset hour emits once on entry and not
  // throughout. Skip(1) drops the first value, the hour already running at subscription.
  const auto hours = rx::EveryValueChanged<int>([] { return app::AppDateTime::Now().Hour(); });
  return hours.Skip(1).Where(AdvertisementHelper::IsResetHours).Select([](int) { return app::AppDateTime::Now(); });
}

bool AdvertisementBadge::IsShow(proto::AdvertisingType::Enum type) { return !UnseenOffers(type).empty(); }

void AdvertisementBadge::Showed(proto::AdvertisingType::Enum type) {
  for (const auto* slot : UnseenOffers(type)) Advertisement(*slot).ShowedBadge();
}

rx::Observable<bool> AdvertisementBadge::ObserveBadge(proto::AdvertisingType::Enum type) {
  // StartWith sits before Select, so the first value is a real IsShow result rather than a fixed
  // default.
  return AdvertisementDailyResetTimer::ObserveDailyReset()
      .AsUnit()
      .Merge(Advertisement::ObserveBadgeShowed())
      .Merge(app::StoredContext::Instance().ObserveChangedStoredDataDelta<proto::StoredAdvertising>().AsUnit())
      .StartWith({})
      .Select([type](auto) { return IsShow(type); })
      .DistinctUntilChanged();
}

}  // namespace economy
