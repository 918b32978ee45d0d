// A skill in a battle, with its master data and the level and slot from the server.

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
  std::string detail;  // empty except for the local player's skills
  int mp = 0;
  SkillRange range = SkillRange::Short;
  std::string stateName;  // the state whose action shows the skill
  std::string iconName;   // may be empty
  std::vector<int> hits;  // the number of hits of each module
  float maxCastTime = 0;
  EffectRange effectRangeAlly = EffectRange::None;  // the widest range of its modules
  EffectRange effectRangeEnemy = EffectRange::None;
  figures::CastEffectType castEffectType{};
  bool normal = false;  // whether it is the normal attack
  int level = 0;
  int number = 0;  // the slot
  bool isSubDamage = false;
  std::string message;  // the name and level, shown above the character
};

// A skill during its cast. The server sets the cast time in seconds.
struct CastSkill {
  const SkillData* data = nullptr;  // owned by the character
  float time = 0;
};

}  // namespace battle
