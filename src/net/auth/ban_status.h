// Whether this account is shut out, as the last authorisation told. A soft reset doesn't forget it.

#pragma once

#include "app/singleton.h"
#include "engine/values/date_time.h"
#include "proto/enum_system.pb.h"

namespace net {

class BanStatus : public app::Singleton<BanStatus, app::Lifetime::Process> {
 public:
  // `until` in Unix seconds, 0 for good.
  void Set(proto::BanType::Enum type, uint64_t until);

  proto::BanType::Enum BanType() const { return banType; }
  // Until when, if it ends by itself.
  const std::optional<engine::DateTime>& BanCloseDateTime() const { return closes; }
  bool ChatIsBanned() const;

 private:
  proto::BanType::Enum banType = proto::BanType::None;
  std::optional<engine::DateTime> closes;
};

}  // namespace net
