// The player's gains in stats, as rows for a BlacksmithResultStatusGroup.

#pragma once

#include "features/character/growth/rules/elixir.h"
#include "features/items/blacksmith/parts/status_rows.h"

namespace character {

// "HP +400 → +560", or "HP +400" for what stays.
items::StatusRows GainRows(const StatGains& before, const StatGains& after);
inline items::StatusRows GainRows(const StatGains& gains) { return GainRows(gains, gains); }

}  // namespace character
