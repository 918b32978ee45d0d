// The skills that a piece of equipment carries: weapon skills, options, and what its limit breaks unlock.

#pragma once

#include <vector>

#include "features/character/skills/rules/master_active_skill.h"
#include "features/character/skills/rules/passive_skill_description.h"
#include "features/character/stats/rules/parameter_entity.h"

namespace puser {
class Equipment;
}  // namespace puser

namespace items {

inline constexpr size_t kWeaponSkillSlotCount = 3;

struct EquipmentActiveSkill {
  // In slot order. A slot without a level, or whose master rows are missing, is left out.
  static std::vector<EquipmentActiveSkill> Create(const puser::Equipment& equipment);

  character::MasterActiveSkill master;
  uint32_t currentLevel = 0, maxLevel = 0;
  size_t slot = 0;
};

// The stats that its options grant.
character::ParameterEntity ParamOptionParameter(const puser::Equipment& equipment);

// One entry for each limit break of this kind of equipment, ascending, whether the piece has reached it or not.
std::vector<std::vector<character::PassiveSkillDescription>> GetLimitBreakPassiveSkillDescriptionsList(
    const puser::Equipment& equipment);

}  // namespace items
