/*
 * Turns two sets of stat gains into display rows, one for each kind in the later set.
 */
#include "features/character/growth/gain_rows.h"

namespace character {

items::StatusRows GainRows(const StatGains& before, const StatGains& after) {
  // A plus is put before zero and positive values; a negative one gets no added sign.
  const auto text = [](Parameter kind, double value) { return (value < 0 ? "" : "+") + FormatValue(kind, value); };
  items::StatusRows rows;
  for (const auto& [kind, value] : after) {
    // A kind that is new in the later set counts as 0 before. A kind found only in the earlier set
    // gets no row.
    const auto earlier = std::ranges::find(before, kind, &StatGains::value_type::first);
    items::StatusRow row{.name = Localize(kind),
                         .before = text(kind, earlier == before.end() ? 0 : earlier->second),
                         .after = text(kind, value),
                         .trend = items::StatusRow::Trend::Plus,
                         .kind = kind};
    // Compares the formatted texts and not the numbers, so a change too small to be seen leaves
    // the second value empty.
    if (row.before == row.after) row.after.clear();
    rows.push_back(std::move(row));
  }
  return rows;
}

}  // namespace character
