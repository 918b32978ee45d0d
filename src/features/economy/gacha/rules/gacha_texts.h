// Texts of the gacha screens that follow rules.

#pragma once

#include <optional>
#include <string>

#include "engine/values/time_span.h"

namespace puser {
class Setting;
}

namespace economy {

struct GachaRemainingTime {
  std::string text;
  bool isUrgent;  // less than an hour
};

// None while nine days or more are left, and after the end.
std::optional<GachaRemainingTime> RemainingTimeOf(engine::TimeSpan left);

// Which rarities are sold as soon as they are drawn; empty when none is.
std::string AutoSellNotice(const puser::Setting& setting);

}  // namespace economy
