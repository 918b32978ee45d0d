// The four rich texts that describe a passive skill.

#pragma once

#include <string>

namespace pmaster {
class EquipmentSpecialEffectEnhanceGroup;
class PassiveSkill;
}  // namespace pmaster

namespace character {

struct PassiveSkillDescription {
  // `special` is the enhancement row of the stylish piece that grants the skill. Throws for a skill, condition or
  // ailment that has no wording.
  static PassiveSkillDescription Create(const pmaster::PassiveSkill& skill,
                                        const pmaster::EquipmentSpecialEffectEnhanceGroup* special = nullptr,
                                        bool fromJobSkill = false, std::string dateBoost = {});
  // For lists: a skill that this client can't word yet has an empty row and a line in the log.
  static PassiveSkillDescription CreateOrEmpty(const pmaster::PassiveSkill& skill);

  static std::string EffectTitle();
  static std::string TargetTitle();
  static std::string ConditionTitle();
  static std::string FrontEquipmentTitle();

  std::string effect;
  std::string target;
  std::string condition;
  std::string frontEquipment;
  std::string dateBoost;  // the caller's text, unchanged
};

}  // namespace character
