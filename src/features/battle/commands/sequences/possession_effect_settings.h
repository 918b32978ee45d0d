// The effects of possession releases, from data/resources/Battle/PossessionEffectSettings.json.

#pragma once

#include <string>
#include <vector>

#include "features/battle/state/rules/battle_character_data.h"
#include "figures/effects/effect_settings.h"

namespace battle {

enum class PossessionEffectSequenceType { None, SE, Target };  // None: only waits

struct PossessionEffectSequence {
  PossessionEffectSequenceType type = PossessionEffectSequenceType::None;
  float startTime = 0;  // in seconds from the release
  figures::PlayEffectTargetData effect;
  std::string id;  // of the sound, if the type is SE
  DATA_FIELDS(type, startTime, effect, id)
};
using PossessionEffectSequences = std::vector<PossessionEffectSequence>;

struct PossessionEffectSequenceSetting {
  int weapon = app::Weapon::None;
  std::vector<PossessionType> possessiones;  // the order doesn't matter
  PossessionEffectSequences sequences;
  DATA_FIELDS(weapon, possessiones, sequences)
};

struct PossessionEffectSettings {
  static const PossessionEffectSettings& Instance();

  // Returns the default entry if there is no match. Throws InvalidOperation if there is no default either.
  const PossessionEffectSequences& Find(int weapon, const std::vector<PossessionType>& types) const;

  std::vector<PossessionEffectSequenceSetting> settings;
  DATA_FIELDS(settings)
};

struct PossessionEffectUtility {
  static const PossessionEffectSequences& GetSequenceSetting(const BattleCharacterData& character,
                                                             const std::vector<PossessionType>& types);
  // Returns 0 for a sequence without steps.
  static float GetFirstSequenceStartTime(const BattleCharacterData& character,
                                         const std::vector<PossessionType>& types);
};

}  // namespace battle
