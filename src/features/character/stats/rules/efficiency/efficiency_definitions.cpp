/*
 * Builds one definition per target number, with its name and icon, and formats values the way that
 * item needs. The list is filled once in the constructor and has no gaps, which lets Find turn a
 * key into an index. Formatting depends on the key alone: some items are whole numbers, the rest
 * are fractions shown as percentages.
 */
#include "features/character/stats/rules/efficiency/efficiency_definitions.h"

#include "app/text/number_text.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "master/enumeration_texts.h"
#include "master/master_repository.h"
#include "proto/enum_battle.pb.h"

namespace character {
namespace {

using proto::TargetParam;

bool IsWholeNumberKey(uint16_t key) {
  return (key >= TargetParam::Hp && key <= TargetParam::Agility) || key == TargetParam::FixedDmgUp ||
         key == TargetParam::FixedDmgDown;
}

BattleEfficiencyItemDefinition Define(TargetParam::Enum param) {
  BattleEfficiencyItemDefinition definition{static_cast<uint16_t>(param), master::Localize(param), {}};
  // A missing name is logged, but the definition is still returned. Leaving it out would shift all
  // later ones away from their index.
  if (definition.name.empty()) {
    engine::LogError(engine::Format("Text(id = {0}) not found. Generation from Proto.TargetParam({1}({2})).",
                                    1000 + definition.key, engine::EnumName(param), definition.key));
  }
  const bool isEventBonus =
      param >= TargetParam::EventMonsterSpecialEffect && param <= TargetParam::EventPointQuantityBoost;
  // The icon's name is built from the enum constant, so renaming a constant changes the asset that
  // is looked for.
  if (!isEventBonus) definition.iconAssetPath.contentPath = "ConditionIcons-pm_" + engine::EnumName(param);
  return definition;
}

}  // namespace

std::string BattleEfficiencyItemDefinition::FormatBattleEfficiencyValue(engine::Decimal value) const {
  // Whole numbers lose their fraction, so 1234.9 becomes "1,234"; other values are fractions of 1,
  // so 0.05 becomes "5.00%".
  return IsWholeNumberKey(key) ? app::ToCommaString(value.Truncate()) : engine::Format("{0:0.00}%", value * 100);
}

std::string BattleEfficiencyItemDefinition::FormatBattleEfficiencyDifferenceValue(engine::Decimal value) const {
  // The sign is judged on the number as displayed: -0.4 of a whole-number item truncates to 0 and
  // so gets a plus.
  const bool isNegative = IsWholeNumberKey(key) ? value.Truncate() < 0 : value < 0;
  return (isNegative ? "" : "+") + FormatBattleEfficiencyValue(value);
}

const BattleEfficiencyItemDefinitionRepositoryByMaster& BattleEfficiencyItemDefinitionRepositoryByMaster::Instance() {
  return master::MasterRepository::Derived<BattleEfficiencyItemDefinitionRepositoryByMaster>();
}

BattleEfficiencyItemDefinitionRepositoryByMaster::BattleEfficiencyItemDefinitionRepositoryByMaster() {
  // Starts at 1, so the definition for key k is at index k - 1.
  for (int key = 1; key <= TargetParam::Enum_MAX; ++key)
    definitions.push_back(Define(static_cast<TargetParam::Enum>(key)));
}

const BattleEfficiencyItemDefinition* BattleEfficiencyItemDefinitionRepositoryByMaster::Find(uint32_t key) const {
  // Key 0 must be ruled out before the subtraction, which would wrap around for an unsigned
  // number.
  return key >= 1 && key <= definitions.size() ? &definitions[key - 1] : nullptr;
}

}  // namespace character
