// Turns passive skills into stat bonuses.

#pragma once

#include <functional>

#include "features/character/stats/rules/parameter_set.h"
#include "features/character/stats/rules/passive_skills/passive_skill_table.h"

namespace pmaster {
class PassiveSkill;
}

namespace character {

// An empty one accepts every skill.
using PassiveSkillFilter = std::function<bool(const pmaster::PassiveSkill&)>;

struct PassiveSkillAdditionalParameter {
  // Only skills that are always active count; the others act in battle. An unknown id is logged and skipped.
  static AdditionalParameterSet CalcByTable(const PassiveSkillTable& table, const PassiveSkillFilter& filter = {});
};

}  // namespace character
