// The chance of an enhancement try, and the inheritance of another piece's enhancement.

#pragma once

#include "features/items/blacksmith/rules/success_rates.h"
#include "master/master_data.h"

namespace pmaster {
class EnhancementRank;
class Item;
}  // namespace pmaster
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

// The row of the piece's current enhancement: what the next try needs, and the growth reached so far.
master::RowPtr<pmaster::EnhancementRank> EnhancementRankOf(const puser::Equipment& equipment);
uint32_t GrowthPercent(const puser::Equipment& equipment);  // by how much its enhancement raises its stats
// A try with a blessing material may gain several steps, up to this enhancement.
uint32_t BestBlessedEnhancement(const puser::Equipment& equipment);

struct EnhancementChance {
  EnhancementChance(const puser::Equipment& equipment, bool isBoosted);

  float Rate() const;  // without the pity rule
  uint32_t TotalPercent() const { return gauge.IsFull() ? 100 : RateToPercent(Rate()); }
  bool ShowsFailureBonus() const { return pityRate != 0 && RateToPercent(Rate()) != 100; }

  float basicRate = 0, failureBonus = 0, pityRate = 0;
  float boostFactor = 1;
  FailureGauge gauge;
};

// ---- inheritance

inline constexpr uint32_t kRequiredInheritItemCount = 1;
master::RowPtr<pmaster::Item> InheritItem();
uint32_t InheritCost();  // no campaign lowers it
// The source must have the category and the background colour of the base, and a higher enhancement.
bool CanInheritFrom(const puser::Equipment& base, const puser::Equipment& source);

}  // namespace items
