// The lines that explain timed stat changes.

#pragma once

#include <string>

#include "master/master_data.h"

namespace pmaster {
class SkillModuleTargetParamGroup;
}

namespace character {

using BuffRows = master::Rows<pmaster::SkillModuleTargetParamGroup>;

// The rows of a skill's buff group, in table order; none for the id 0.
BuffRows FindBuffRows(uint32_t groupId);
// The names of the stats that the rows change, as a list.
std::string ParamNames(BuffRows rows);

struct BuffDebuffDescription {
  // Basic stats read as a factor, the others as a percentage.
  enum class TargetParamType { Basic, Race, Other };
  static TargetParamType ToTargetParamType(const pmaster::SkillModuleTargetParamGroup& row);

  // A line for each group of rows that share type, duration and stack limit. Never ends in a line break.
  static std::string Create(BuffRows rows);
};

}  // namespace character
