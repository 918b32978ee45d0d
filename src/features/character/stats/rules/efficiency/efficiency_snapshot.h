// The changes of a grant as a list of items, and the arithmetic of such lists.

#pragma once

#include <span>

#include "features/character/stats/rules/efficiency/efficiency_definitions.h"

namespace character {

struct BattleEfficiencyItemDifference {
  engine::Decimal ValueDifference() const { return currentValue - previousValue; }

  const BattleEfficiencyItemDefinition* definition;  // never null
  engine::Decimal previousValue, currentValue;
};

// Sorted by key.
class BattleEfficiencyModificationSnapshot {
 public:
  using Entry = BattleEfficiencyItemDifference;

  BattleEfficiencyModificationSnapshot() = default;
  explicit BattleEfficiencyModificationSnapshot(std::vector<Entry> entries);

  const std::vector<Entry>& Values() const { return entries; }
  bool ContainsKey(uint16_t key) const { return Find(key) != nullptr; }
  const Entry* Find(uint16_t key) const;
  // Throws KeyNotFound.
  const Entry& Get(uint16_t key) const;

 private:
  std::vector<Entry> entries;
};
using BattleEfficiencyDifference = BattleEfficiencyModificationSnapshot;

// For each key: the previous value of the first snapshot that has it, plus the differences of all.
BattleEfficiencyModificationSnapshot Sum(std::span<const BattleEfficiencyModificationSnapshot> snapshots);
// For each key: from the subtrahend's current value to the minuend's. A missing key counts as 0.
BattleEfficiencyDifference Subtract(const BattleEfficiencyModificationSnapshot& minuend,
                                    const BattleEfficiencyModificationSnapshot& subtrahend);

}  // namespace character
