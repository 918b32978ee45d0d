// The description of one level of a skill board node.

#pragma once

#include <map>
#include <string>

#include "assets/loaders/asset_path.h"
#include "features/character/skills/rules/skill_module.h"

namespace pmaster {
class JobSkillLv;
}  // namespace pmaster

namespace character {

struct JobSkillDetail {
  bool isActive;
  std::string name;
  uint32_t level, maxLevel;
  SkillModule module;
  const pmaster::JobSkillLv* jobSkillLv;
  assets::AssetPath assetPath;
};

// Views show this notice in place of the description of a level that grants an active skill.
SkillModule NotSupportJobSkillDetail();

// One for each load of the master data.
class JobSkillDetailRepository {
 public:
  // Level 0 stands for level 1. Throws InvalidOperation for a level that the master data lacks.
  static const JobSkillDetail& Find(uint32_t id, uint32_t level);

 private:
  std::map<std::pair<uint32_t, uint32_t>, JobSkillDetail> cache;
};

}  // namespace character
