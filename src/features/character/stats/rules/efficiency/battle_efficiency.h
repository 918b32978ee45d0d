// Adds up what passive skills grant, in exact decimals.
//
//   const auto granted = SnapshotOfPassiveSkills(title.passiveSkillIds);

#pragma once

#include <map>
#include <unordered_map>

#include "features/character/stats/rules/efficiency/efficiency_snapshot.h"

namespace master {
class MasterData;
}

namespace character {

// One that has only a target changes nothing, but makes the item appear in snapshots.
struct BattleEfficiencyModifier {
  engine::Decimal Modify(engine::Decimal basicValue) const { return add + basicValue * multiplier; }

  uint16_t targetKey = 0;
  engine::Decimal add = 0, multiplier = 0;
};

class BattleEfficiencyModifierRepositoryByMaster {
 public:
  static const BattleEfficiencyModifierRepositoryByMaster& Instance();
  explicit BattleEfficiencyModifierRepositoryByMaster(const master::MasterData& data);

  // Null for a passive skill that changes no stat.
  const BattleEfficiencyModifier* Find(uint32_t passiveSkillId) const;

 private:
  std::unordered_map<uint32_t, BattleEfficiencyModifier> modifiers;
};

class BattleEfficiency {
 public:
  // Sets the basic value that multipliers act on. Throws ArgumentOutOfRange for an unknown key.
  void SetValue(uint16_t key, engine::Decimal value);
  // One that targets AllStatus applies to each of the base stats; an unknown target is ignored.
  void AddModifier(const BattleEfficiencyModifier& modifier);
  // From the basic to the total value, for each item that was touched.
  BattleEfficiencyModificationSnapshot MakeModificationSnapshot() const;

 private:
  struct Item {
    engine::Decimal basicValue;
    std::vector<BattleEfficiencyModifier> modifiers;
  };

  const BattleEfficiencyItemDefinitionRepositoryByMaster& definitions =
      BattleEfficiencyItemDefinitionRepositoryByMaster::Instance();
  std::map<uint16_t, Item> items;
};

// Returns the sum of what these skills grant. Ids without a modifier, such as 0, are skipped.
BattleEfficiencyModificationSnapshot SnapshotOfPassiveSkills(std::span<const uint32_t> passiveSkillIds);

}  // namespace character
