#include "net/auth/ban_status.h"

#include "app/clock/app_date_time.h"

namespace net {

void BanStatus::Set(proto::BanType::Enum type, uint64_t until) {
  banType = type;
  closes.reset();
  if (type != proto::BanType::None && until > 0) closes = app::AppDateTime::FromUnixTime(static_cast<int64_t>(until));
}

bool BanStatus::ChatIsBanned() const {
  return banType == proto::BanType::Chat && (!closes || app::AppDateTime::Now() < *closes);
}

}  // namespace net
