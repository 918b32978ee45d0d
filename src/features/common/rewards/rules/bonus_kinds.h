// Icons and texts of the reward kinds that have no master row of their own: currencies, points and placeholders.

#pragma once

#include "app/text/localized_format_string.h"
#include "features/common/rewards/rules/bonus.h"

namespace common {

struct BonusData {
  BonusType type;
  uint32_t resourceId;
  app::LocalizedFormatString name = {}, description = {};
  const char* colorConstant = nullptr;  // the key of its background colour
};

// Null for items, equipment, runes and unknown values.
const BonusData* FindBonusData(BonusType type);

}  // namespace common
