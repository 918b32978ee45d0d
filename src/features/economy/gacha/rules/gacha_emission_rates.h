// The published chances of a gacha, computed from the master data. The local world draws by them, too.

#pragma once

#include "features/economy/gacha/rules/gacha_model.h"

namespace pmaster {
class Equipment;
}

namespace economy {

struct GachaPoolEmissionRate {
  const pmaster::GachaPool* pool;
  const pmaster::Equipment* equipment;

  float GetProbability(float groupRate, uint32_t totalPoolWeight) const;
};

struct GachaGroupEmissionRate {
  static constexpr uint32_t kMerged = UINT32_MAX;

  uint32_t group;
  uint32_t weight;
  std::vector<GachaPoolEmissionRate> pools;  // sorted by category, job (none last) and id

  uint32_t Rarity() const { return pools.empty() ? 0 : pools.front().pool->rarity(); }
  uint32_t TotalPoolWeight() const;
};

using GachaGroupRates = std::vector<GachaGroupEmissionRate>;  // the highest rarity first

class GachaStepEmissionRate {
 public:
  explicit GachaStepEmissionRate(const pmaster::GachaOption& step);
  static std::vector<GachaStepEmissionRate> Create(const GachaModel& gacha);  // in the order of the steps

  // One group for each rarity: of an ordinary draw, and of the guaranteed one (empty without a guarantee).
  GachaGroupRates Normal() const;
  GachaGroupRates Fixed() const;

 private:
  const pmaster::GachaOption* step;
  GachaGroupRates groups;
};

// Throws ArgumentError for groups of one rarity with different weights.
GachaGroupRates MergeBySameRarity(const GachaGroupRates& groups);
float GroupRate(const GachaGroupEmissionRate& group, const GachaGroupRates& among);  // 0 to 1
std::string EmissionRateText(float rate);                                            // "1.25%"

}  // namespace economy
