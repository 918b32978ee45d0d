// The rarity-up of a rune: it consumes copies or material runes of its rarity, and becomes the next rune of its group.

#pragma once

#include "features/items/equipment/rules/lightweight_rune.h"
#include "master/master_data.h"

namespace items {

bool IsMaxRarity(const pmaster::Rune& rune);
// The same rune at the next rarity; null for a material rune and at the highest rarity.
master::RowPtr<pmaster::Rune> NextRarityOf(const pmaster::Rune& rune);
bool CanUseRarityUp(const pmaster::Rune& base, const pmaster::Rune& consumed);
// The material runes that the base accepts, the almighty ones last.
master::List<pmaster::Rune> GetUsableRarityUpMaterials(const pmaster::Rune& base);
// Whether the rune has levels or options, so that the player is warned before it is consumed.
bool IsAttentionTarget(const puser::Rune& rune);

struct RuneRarityUpData {
  std::vector<uint64_t> baseRunes, materialRunes;
};

// Many rarity-ups of the chosen base and its copies, each of which consumes other copies, the lowest levels first.
// Attached and locked copies stay out.
class BulkRarityUpModel {
 public:
  BulkRarityUpModel(RunePtr base, RuneList owned, uint32_t requiredCount);

  uint32_t UsableCount() const { return copies.size() + 1; }
  uint32_t BulkRequiredCount() const { return requiredCount + 1; }  // a base and its materials
  uint32_t MaxCount() const;
  RuneRarityUpData GetRarityUpData(uint32_t count) const;

 private:
  RunePtr base;
  RuneList copies;
  uint32_t requiredCount;
};

}  // namespace items
