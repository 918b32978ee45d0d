// Whether this account is banned, by the last authorisation. The state survives a soft reset.

#pragma once

#include "app/singleton.h"
#include "engine/values/date_time.h"
#include "proto/enum_system.pb.h"

namespace net {

class BanStatus : public app::Singleton<BanStatus, app::Lifetime::Process> {
 public:
  // `until` is in Unix seconds; 0 means permanently.
  void Set(proto::BanType::Enum type, uint64_t until);

  proto::BanType::Enum BanType() const { return banType; }
  // The end of the ban; none if it is permanent.
  const std::optional<engine::DateTime>& BanCloseDateTime() const { return closes; }
  bool ChatIsBanned() const;

 private:
  proto::BanType::Enum banType = proto::BanType::None;
  std::optional<engine::DateTime> closes;
};

}  // namespace net
