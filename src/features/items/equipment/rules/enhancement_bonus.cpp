/*
 * Finds the next bonus rank from the lowest and highest ranks in the master table.
 */
#include "features/items/equipment/rules/enhancement_bonus.h"

#include "master/master_repository.h"
#include "pmaster/equipment_growth.pb.h"

namespace items {

std::optional<uint32_t> NextEnhancementBonusRank(uint32_t rank) {
  const auto rows = master::MasterRepository::Get<pmaster::EnhancementBonus>();
  // Must come first, since minmax requires a range that is not empty.
  if (rows.empty()) return std::nullopt;
  const auto [lowest, highest] = std::ranges::minmax(rows, {}, &pmaster::EnhancementBonus::enhancement_value);
  if (rank >= highest->enhancement_value()) return std::nullopt;
  // Ranks below the table jump to its start: with rows from 10 to 50, rank 3 gives max(4, 10) = 10
  // and rank 10 gives 11.
  return std::max(rank + 1, lowest->enhancement_value());
}

}  // namespace items
