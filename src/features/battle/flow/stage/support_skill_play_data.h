// The sequences of a guild war's support skills, from data/resources/Battle/SupportSkillPlayData.json.

#pragma once

#include <string>
#include <vector>

#include "figures/effects/effect_settings.h"

namespace battle {

// The values are the state numbers of support skills in the master data.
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
  float startTime = 0;  // in seconds from the start of the sequence
  std::string id;       // the cue, for PlaySE
  int index = 0;        // in the sequence's list of effects of this kind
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
  int index = 0;  // index of the sequence
  DATA_FIELDS(state, index)
};

struct SupportSkillPlayData {
  static const SupportSkillPlayData& Settings();

  int GetStateToIndex(SupportSkillState state) const;                // -1 if there is none
  const SupportSkillSequenceData* GetSequenceData(int index) const;  // may be null

  std::vector<SupportSkillSequenceData> sequenceDataList;
  std::vector<SupportSkillStateConvert> supportSkillStateConvertDataList;
  DATA_FIELDS(sequenceDataList, supportSkillStateConvertDataList)
};

}  // namespace battle
