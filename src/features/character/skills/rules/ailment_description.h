// The sentences that explain status ailments, good and bad.

#pragma once

#include <string>

#include "master/master_data.h"

namespace pmaster {
class PassiveSkill;
class StatusAilment;
}  // namespace pmaster

namespace character {

// The ailments of a skill's ailment group, in table order. One that has no row is logged and left out.
master::List<pmaster::StatusAilment> FindAilments(uint32_t ailmentGroupId);
bool IsBadStatus(const pmaster::StatusAilment& ailment);

// `target` and `range` are those of the skill. A kind that has no sentence is a KeyNotFound.
struct AilmentDescription {
  // Name and level.
  static std::string CreateHead(const pmaster::StatusAilment& ailment);
  // The term "SkillDetail/KINDParameter": {0} is the duration, {1} to {5} the row's values, {6} whom it affects.
  static std::string CreateSimple(const pmaster::StatusAilment& ailment, uint32_t target, uint32_t range);
  static std::string Create(const pmaster::StatusAilment& ailment, uint32_t target, uint32_t range);
  // A line for each.
  static std::string CreateForPassiveSkill(const pmaster::PassiveSkill& skill,
                                           master::Rows<pmaster::StatusAilment> ailments);
};

}  // namespace character
