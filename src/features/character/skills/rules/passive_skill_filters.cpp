/*
 * Predicates over a skill's master row that treat a zero field as no restriction, apart from the
 * sub equipment test, which demands definite kinds.
 */
#include "features/character/skills/rules/passive_skill_filters.h"

#include "master/queries/skill_types.h"
#include "master/queries/skills.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/enumeration.h"

namespace character {

bool AllPassiveSkillFilter::Apply(const pmaster::PassiveSkill& skill) { return skill.effect_type() == 0; }

bool EventIdFilter::Apply(const pmaster::PassiveSkill& skill) { return skill.event_id() == 0; }

bool JobFilter::Apply(const pmaster::PassiveSkill& skill) const {
  // For job 3 and mask 4, bit 2 is tested and set, so the skill counts.
  return JobIdValidator::Validate(skill.job_id(), jobId);
}

bool FrontEquipmentFilter::Apply(const pmaster::PassiveSkill& skill) const {
  if (!hasFront) return skill.equipment_job_id() == 0 && skill.equipment_effect_race() == 0;
  // Both demands must hold. A zero job mask passes inside the validator, whereas a zero race has
  // to be let through here.
  return JobIdValidator::Validate(skill.equipment_job_id(), jobId) &&
         (skill.equipment_effect_race() == 0 || skill.equipment_effect_race() == effectRace);
}

bool SubEquipmentFilter::Apply(const pmaster::PassiveSkill& skill) {
  // The range check relies on the base kinds being numbered without gaps from AllStatus to
  // Agility.
  return schema::Known<master::PassiveSkillType>(skill.type()) == master::PassiveSkillType::Character &&
         schema::Known<master::PassiveSkillOpType>(skill.op_type()) == master::PassiveSkillOpType::Addition &&
         skill.target_param() >= proto::TargetParam::AllStatus && skill.target_param() <= proto::TargetParam::Agility;
}

}  // namespace character
