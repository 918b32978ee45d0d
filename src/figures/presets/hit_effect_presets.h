// Presets for the effects of hits, buffs and ailments in battles. Each class has a file of the same name in
// data/resources/Effect.

#pragma once

#include "figures/presets/character_effect_preset.h"
#include "figures/presets/material_effect_setting.h"
#include "proto/enum_battle.pb.h"

namespace figures {

struct HitOperationEffectPresets {
  static const HitOperationEffectPresets& Instance();

  CharacterEffectPresetData healHp, healMp, absorptionHp, absorptionMp, selfHarm, ailmentDeath, ailmentCure,
      buffDebuffCure, guard, guardTarget, fateCountDown, fateDeath, poisonDamage, prostrationDamage, confusion,
      paralysis, hpRegeneration, mpRegeneration, buffRelease, disappear, dotParalysis;

  DATA_FIELDS(healHp, healMp, absorptionHp, absorptionMp, selfHarm, ailmentDeath, ailmentCure, buffDebuffCure, guard,
              guardTarget, fateCountDown, fateDeath, poisonDamage, prostrationDamage, confusion, paralysis,
              hpRegeneration, mpRegeneration, buffRelease, disappear, dotParalysis)
};

struct BuffEffectData {
  proto::TargetParam::Enum type = proto::TargetParam::None;
  CharacterEffectPresetData data;

  DATA_FIELDS(type, data)
};

struct BuffDebuffEffectPresets {
  static const BuffDebuffEffectPresets& Instance();

  // Returns the effect for a changed parameter, or the default one if it has none.
  const CharacterEffectPresetData& FindBuff(proto::TargetParam::Enum parameter) const;
  const CharacterEffectPresetData& FindDebuff(proto::TargetParam::Enum parameter) const;

  std::vector<BuffEffectData> buffDatas, debuffDatas;
  CharacterEffectPresetData defaultBuffData, defaultDebuffData;

  DATA_FIELDS(buffDatas, debuffDatas, defaultBuffData, defaultDebuffData)
};

struct AilmentEffectMappings {
  // The material effect during an ailment; null if the look doesn't change.
  static const MaterialEffectSetting* FindMaterialEffect(proto::StatusAilment::Enum ailment);
};

}  // namespace figures
