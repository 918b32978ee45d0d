// An active skill as screens show it.

#pragma once

#include <array>

#include "assets/loaders/asset_path.h"
#include "features/character/skills/rules/skill_module.h"

namespace character {

struct MasterActiveSkill {
  SkillModule GetSkillModule() const;
  // Seconds with two decimals.
  static std::string TimeToString(float seconds);

  uint32_t activeSkillId = 0;
  uint32_t activeSkillGroupId = 0;
  assets::AssetPath iconAssetPath;
  std::string name;
  std::string description;  // master data has none of its own: the same as the name
  uint32_t mp = 0;
  float minCastTime = 0, maxCastTime = 0, minCoolTime = 0, maxCoolTime = 0;
  std::array<uint32_t, 3> skillMetaTagIds{};  // 0: no tag
};

struct MasterActiveSkillRepository {
  // Throws ArgumentError when the skill or its group has no row.
  static MasterActiveSkill Find(uint32_t activeSkillId);
};

}  // namespace character
