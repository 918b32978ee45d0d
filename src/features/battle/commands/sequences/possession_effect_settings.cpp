#include "features/battle/commands/sequences/possession_effect_settings.h"

#include "engine/errors.h"
#include "figures/data/preset.h"

namespace battle {

const PossessionEffectSettings& PossessionEffectSettings::Instance() {
  static const auto instance = figures::LoadPreset<PossessionEffectSettings>("Battle/PossessionEffectSettings");
  return instance;
}

const PossessionEffectSequences& PossessionEffectSettings::Find(int weapon,
                                                                const std::vector<PossessionType>& types) const {
  for (const auto& setting : settings) {
    if (setting.weapon == weapon && std::ranges::is_permutation(setting.possessiones, types)) return setting.sequences;
  }
  if (weapon == app::Weapon::None && types.empty()) throw engine::InvalidOperation("There is no default definition.");
  return Find(app::Weapon::None, {});
}

const PossessionEffectSequences& PossessionEffectUtility::GetSequenceSetting(const BattleCharacterData& character,
                                                                             const std::vector<PossessionType>& types) {
  return PossessionEffectSettings::Instance().Find(character.weapon.type, types);
}

float PossessionEffectUtility::GetFirstSequenceStartTime(const BattleCharacterData& character,
                                                         const std::vector<PossessionType>& types) {
  const auto& steps = GetSequenceSetting(character, types);
  return steps.empty() ? 0 : std::ranges::min(steps, {}, &PossessionEffectSequence::startTime).startTime;
}

}  // namespace battle
