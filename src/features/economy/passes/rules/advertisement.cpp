#include "features/economy/passes/rules/advertisement.h"

#include "app/advertising/ads_context.h"
#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/queries/presentation.h"
#include "pmaster/advertising.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace economy {
namespace {

constexpr int kMorningReset = 4;
constexpr int kAfternoonReset = 16;

app::SaveDataKey BadgeKey(uint32_t slotId) { return app::SaveDataKey::AdvertisingBadgeStatePrefix + slotId; }

// Whether the view count has reset since `last`. An unknown reset type is logged and never resets.
bool HasReset(const pmaster::Advertising& slot, engine::DateTime last) {
  try {
    return AdvertisementHelper::CanReset(slot.reset_type(), last, app::AppDateTime::Now());
  } catch (const engine::ArgumentError&) {
    schema::LogLeftOut(&slot);
    return false;
  }
}

// The save data reports changes of the installation's keys only, and these keys are the player's.
struct BadgeEvents : app::Singleton<BadgeEvents> {
  rx::Subject<rx::Unit> showed;
};

}  // namespace

bool AdvertisementHelper::CanReset(uint32_t resetType, engine::DateTime last, engine::DateTime now) {
  const auto crosses = [&](int hour) { return app::Appdate(last, hour) != app::Appdate(now, hour); };
  if (resetType == proto::AdvertisingResetType::Am4) return crosses(kMorningReset);
  if (resetType == proto::AdvertisingResetType::Am4pm4) return crosses(kMorningReset) || crosses(kAfternoonReset);
  throw engine::ArgumentError(engine::Format("Invalid reset type {0}", resetType), "resetType");
}

bool AdvertisementHelper::IsResetHours(int hour) { return hour == kMorningReset || hour == kAfternoonReset; }

const pmaster::Advertising& Advertisement::Master() const {
  return row ? *row : pmaster::Advertising::default_instance();
}

uint32_t Advertisement::Id() const { return Master().id(); }

proto::AdvertisingType::Enum Advertisement::Type() const {
  return schema::Known<proto::AdvertisingType::Enum>(Master().ad_type());
}

bool Advertisement::IsOpen() const {
  return app::AppDateTime::IsInRange(app::AppDateTime::Now(), Master().open_date(), Master().end_date());
}

uint32_t Advertisement::GetMaxCount() const { return row && IsOpen() ? Master().view_count_limit() : 0; }

uint32_t Advertisement::GetCurrentCount() const {
  const auto views = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredAdvertising>(), Id());
  if (!views) return 0;
  const auto last = app::AppDateTime::TryParseDateTime(views->last_viewed_at());
  if (!last) return 0;  // never
  return HasReset(Master(), *last) ? 0 : views->view_count();
}

uint32_t Advertisement::GetRemainingCount() const { return GetMaxCount() - std::min(GetCurrentCount(), GetMaxCount()); }

std::string Advertisement::ToCountString() const { return engine::Format("{0}/{1}", GetCurrentCount(), GetMaxCount()); }

bool Advertisement::IsShowBadge() const {
  if (GetRemainingCount() == 0 || !app::AdsContext::Instance().RewardedAd().IsOffered()) return false;
  const auto lastSeen = app::SaveData::Instance().GetData(BadgeKey(Id()), engine::DateTime::FromUnixSeconds(0));
  return HasReset(Master(), lastSeen);
}

void Advertisement::ShowedBadge() const {
  if (!row) return;
  app::SaveData::Instance().SetData(BadgeKey(Id()), app::AppDateTime::Now());
  BadgeEvents::Instance().showed.OnNext({});
}

rx::Observable<rx::Unit> Advertisement::ObserveBadgeShowed() { return BadgeEvents::Instance().showed; }

Advertisement AdvertisementRepository::Create(uint32_t id) {
  if (id == 0) return Advertisement::None();
  const auto row = master::Find<pmaster::Advertising>(id);
  if (!row) throw engine::ArgumentError(engine::Format("Advertising not found. id:{0}", id), "id");
  return Advertisement(*row);
}

Advertisement AdvertisementRepository::CreateByType(proto::AdvertisingType::Enum type) {
  for (const auto* slot : master::AdvertisingMaster::FindAllByAdType(type))
    if (Advertisement(*slot).IsOpen()) return Advertisement(*slot);
  return Advertisement::None();
}

rx::Observable<Advertisement> AdvertisementRepository::ObserveChanged(proto::AdvertisingType::Enum type) {
  const auto deltas = app::StoredContext::Instance().ObserveChangedStoredDataDelta<proto::StoredAdvertising>();
  return deltas.AsUnit().StartWith({}).Select([type](auto) { return CreateByType(type); });
}

}  // namespace economy
