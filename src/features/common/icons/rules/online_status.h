// How long ago a player last logged in.

#pragma once

#include <string>

#include "engine/values/date_time.h"

namespace common {

struct OnlineStatus {
  enum class Status { Online, OfflineShort, OfflineMiddle, OfflineLong };

  static OnlineStatus GetStatus(engine::DateTime lastLogin);
  static OnlineStatus GetStatus(std::string_view lastLogin);  // a server date; long ago if it can't be read
  static const char* ToSpriteName(Status status);             // for ResourceContext::Icon

  Status status = Status::Online;
  std::string text;  // "3 hours ago"
};

}  // namespace common
