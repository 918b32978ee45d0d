#include "features/social/party_menu/rules/required_stats.h"

#include <optional>

#include "app/text/localized_format_string.h"
#include "engine/text/parse_number.h"
#include "master/master_util.h"

namespace social {

std::string RequiredStats::Read(const Entry& typedPower, const Entry& typedLevel) {
  constexpr uint64_t kTooMuchPower = 100'000'000;
  const auto powerNumber = engine::ParseNumber<uint64_t>(typedPower.text);
  const auto levelNumber = engine::ParseNumber<uint32_t>(typedLevel.text);
  if (!powerNumber || !levelNumber) return app::Term("InvalidFormat");

  power = typedPower.isOn ? *powerNumber : 0;
  jobLevel = typedLevel.isOn ? *levelNumber : 0;
  const auto highestLevel = master::MasterUtil::GetConstantValue<uint32_t>("party_joblv_limit_value", 100);
  if (jobLevel > highestLevel) return app::Term("Party/InvalidJobLvDynamic", highestLevel);
  if (power >= kTooMuchPower) return app::Term("Party/InvalidPower");
  return {};
}

}  // namespace social
