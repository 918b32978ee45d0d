// A skill as a battle needs it: master data joined with the level and slot that the server gave it.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "figures/presets/cast_effect_presets.h"
#include "master/queries/skill_types.h"

namespace battle {

enum class SkillRange { Short, Long };
using master::EffectRange;

struct SkillData {
  static constexpr int NormalAttackNumber = -1;

  int id = 0;
  std::string name;
  std::string detail;  // only for the local player's skills
  int mp = 0;
  SkillRange range = SkillRange::Short;
  std::string stateName;  // of the action that plays it
  std::string iconName;   // may be empty
  std::vector<int> hits;  // the attack count of each module
  float maxCastTime = 0;
  EffectRange effectRangeAlly = EffectRange::None;  // the widest among its modules
  EffectRange effectRangeEnemy = EffectRange::None;
  figures::CastEffectType castEffectType{};
  bool normal = false;  // the character's normal attack
  int level = 0;
  int number = 0;  // its slot
  bool isSubDamage = false;
  std::string message;  // name and level, shown over the character
};

// A skill that is being cast, with the cast time in seconds that the server gave it.
struct CastSkill {
  const SkillData* data = nullptr;  // owned by the character
  float time = 0;
};

}  // namespace battle
