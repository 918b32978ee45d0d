// The block that describes one effect of an active skill.

#pragma once

#include "features/character/skills/rules/skill_module.h"

namespace character {

// The row's main effect gives the title and the first lines; its side effects follow. A failure is logged and leaves
// the detail empty.
SkillBlock DescribeActiveEffect(const pmaster::SkillModule& row);

}  // namespace character
