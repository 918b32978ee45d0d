// Synthesis: a piece at its level cap consumes another of its category and rarity, and rises by one rarity.

#pragma once

#include <array>
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace items {

bool IsAtLevelCap(const puser::Equipment& piece);
bool IsSynthesisBase(const puser::Equipment& piece);  // that the player may tap
// Doesn't check whether the material may be consumed; see PossessionModel::CanConsumable().
bool IsSynthesisPair(const puser::Equipment& base, const puser::Equipment& material);
uint32_t SynthesisCost(const puser::Equipment& base);  // before campaigns

struct SynthesisGroup {
  bool IsComplete() const { return base && material; }

  EquipmentPtr base = nullptr, material = nullptr;
};

// The automatic choice among consumable pieces of one category: the lowest rarities first, otherwise in the given
// order. Pieces with runes stay out.
std::vector<SynthesisGroup> PairForSynthesis(EquipmentList pieces);

// The groups of a batch. Bases and materials go to the first incomplete one.
class SynthesisGroups {
 public:
  static constexpr size_t kCount = 10;

  const std::array<SynthesisGroup, kCount>& All() const { return groups; }
  size_t CurrentIndex() const;       // kCount when all are complete
  EquipmentPtr WaitingBase() const;  // the one without a material
  EquipmentPtr FirstBase() const;
  std::optional<size_t> IndexOf(uint64_t id) const;
  std::vector<SynthesisGroup> Complete() const;
  uint32_t GetPrice() const;

  void Add(EquipmentPtr piece);                           // ignored when all groups are complete
  void Remove(size_t index);                              // also clears an incomplete group
  void Assign(const std::vector<SynthesisGroup>& pairs);  // as many as fit

 private:
  std::array<SynthesisGroup, kCount> groups;
};

}  // namespace items
