#include "features/items/enhancement/enhance/enhancement_preview.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/text/format.h"
#include "features/items/enhancement/rules/enhancement.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "puser/equipment.pb.h"

namespace items {

using app::Term;

std::string EnhancementText(uint32_t enhancement) { return "+" + std::to_string(enhancement); }

StatusRow EnhancedPowerRow(const puser::Equipment& before, const puser::Equipment& after) {
  // The total gain stands on both sides. On the right alone it would read as the gain of this step.
  const auto growth = [](const puser::Equipment& piece) {
    const uint32_t percent = GrowthPercent(piece);
    return percent == 0 ? "" : engine::Format(" (+{0:#,0}%)", percent);
  };
  StatusRow row = StatusRow::Of(Term("Blacksmith/Power"), FightPoint(before), FightPoint(after));
  row.before += growth(before);
  row.after += growth(after);
  return row;
}

StatusRows EnhancementRows(const puser::Equipment& base, uint32_t enhancement) {
  puser::Equipment after = Clone(base);
  after.set_enhancement(enhancement);
  return {{Term("Blacksmith/Enhancement"), EnhancementText(base.enhancement()), EnhancementText(enhancement),
           enhancement > base.enhancement() ? StatusRow::Trend::Plus : StatusRow::Trend::Default},
          EnhancedPowerRow(base, after)};
}

}  // namespace items
