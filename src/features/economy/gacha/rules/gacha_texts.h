// Texts of the gacha screens that follow rules.

#pragma once

#include <optional>
#include <string>

#include "engine/values/time_span.h"

namespace proto {
class GachaResult;
}
namespace puser {
class Setting;
}

namespace economy {

struct GachaRemainingTime {
  std::string text;
  bool isUrgent;  // less than an hour
};

// The remaining time of a gacha; none while nine days or more are left, and after its end.
std::optional<GachaRemainingTime> RemainingTimeOf(engine::TimeSpan left);

// Which rarities are sold as soon as they are drawn; empty when none is.
std::string AutoSellNotice(const puser::Setting& setting);
// Tells of companions that were sold or wait in the present box; empty when the player holds all.
std::string ResultNotice(const proto::GachaResult& result, const puser::Setting* setting);

}  // namespace economy
