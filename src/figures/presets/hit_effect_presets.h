// Which effect shows what happened to a character in battle: files under data/resources/Effect, named like the classes.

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

  // By the parameter that changes; the default where it has no effect of its own.
  const CharacterEffectPresetData& FindBuff(proto::TargetParam::Enum parameter) const;
  const CharacterEffectPresetData& FindDebuff(proto::TargetParam::Enum parameter) const;

  std::vector<BuffEffectData> buffDatas, debuffDatas;
  CharacterEffectPresetData defaultBuffData, defaultDebuffData;

  DATA_FIELDS(buffDatas, debuffDatas, defaultBuffData, defaultDebuffData)
};

struct AilmentEffectMappings {
  // How a character looks while the ailment lasts; null if it looks as always.
  static const MaterialEffectSetting* FindMaterialEffect(proto::StatusAilment::Enum ailment);
};

}  // namespace figures
