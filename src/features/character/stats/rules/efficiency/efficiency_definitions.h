// Battle efficiencies are the account-wide bonuses of titles, animas and achievement ranks, as their screens list them.
// There is one item for each proto::TargetParam.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/loaders/asset_path.h"
#include "engine/values/decimal.h"

namespace character {

struct BattleEfficiencyItemDefinition {
  // "1,234" or "5.00%".
  std::string FormatBattleEfficiencyValue(engine::Decimal value) const;
  // The same, with "+" unless it is negative.
  std::string FormatBattleEfficiencyDifferenceValue(engine::Decimal value) const;

  uint16_t key = 0;
  std::string name;
  assets::AssetPath iconAssetPath;  // empty for items without an icon
};

// The definitions live as long as their master data.
class BattleEfficiencyItemDefinitionRepositoryByMaster {
 public:
  static const BattleEfficiencyItemDefinitionRepositoryByMaster& Instance();
  BattleEfficiencyItemDefinitionRepositoryByMaster();

  // Null for an unknown key.
  const BattleEfficiencyItemDefinition* Find(uint32_t key) const;
  // By key.
  const std::vector<BattleEfficiencyItemDefinition>& GetAll() const { return definitions; }

 private:
  std::vector<BattleEfficiencyItemDefinition> definitions;
};

}  // namespace character
