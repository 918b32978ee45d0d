// How the support skills of a guild war are played: data/resources/Battle/SupportSkillPlayData.json.

#pragma once

#include <string>
#include <vector>

#include "figures/effects/effect_settings.h"

namespace battle {

// The state number of a support skill's group in the master data.
enum class SupportSkillState {
  BuffAttack = 101,
  BuffDefense,
  BuffPhysicsAttackHigh,
  BuffPhysicsAttackLow,
  BuffMagicAttackHigh,
  BuffMagicAttackLow,
  BuffPhysicsDefense,
  BuffMagicDefenseHigh,
  BuffHitRate,
  HealDebbuff,
  HealHPHigh,
  HealHpLow,
  AttackPhysicsAttackHigh,
  AttackPhysicsAttackLow,
  AttackAllPhysicsAttackHigh,
  AttackAllPhysicsAttackLow,
  AttackMagicAttackHigh,
  AttackMagicAttackLow,
  AttackAllMagicAttackHigh,
  AttackAllMagicAttackLow,
  ArtilleryAllPhysicsAttack = 201,
};

enum class SupportSkillCommand { None, Hit, PlaySE, PlayEffectTarget, PlayEffectStage };

struct SupportSkillCommandData {
  SupportSkillCommand command = SupportSkillCommand::None;
  float startTime = 0;  // seconds into the sequence
  std::string id;       // the cue of PlaySE
  int index = 0;        // into the sequence's list of that kind of effect
  DATA_FIELDS(command, startTime, id, index)
};

struct SupportSkillSequenceData {
  std::string displayName;
  std::vector<SupportSkillCommandData> commandList;
  std::vector<figures::PlayEffectTargetData> playEffectTargetDataList;
  std::vector<figures::PlayEffectStageData> playEffectStageDataList;
  DATA_FIELDS(displayName, commandList, playEffectTargetDataList, playEffectStageDataList)
};

struct SupportSkillStateConvert {
  SupportSkillState state{};
  int index = 0;  // of its sequence
  DATA_FIELDS(state, index)
};

struct SupportSkillPlayData {
  static const SupportSkillPlayData& Settings();

  int GetStateToIndex(SupportSkillState state) const;                // or -1
  const SupportSkillSequenceData* GetSequenceData(int index) const;  // or null

  std::vector<SupportSkillSequenceData> sequenceDataList;
  std::vector<SupportSkillStateConvert> supportSkillStateConvertDataList;
  DATA_FIELDS(sequenceDataList, supportSkillStateConvertDataList)
};

}  // namespace battle
