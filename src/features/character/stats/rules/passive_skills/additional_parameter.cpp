/*
 * Turns counted passive skills into add and rate bonuses for each parameter. CalcByTable looks up
 * the row of each skill, keeps the Character and Party types that pass the filter, and adds the
 * skill's value to every parameter it targets.
 */
#include "features/character/stats/rules/passive_skills/additional_parameter.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/queries/skill_types.h"
#include "master/queries/skills.h"
#include "pmaster/passive_skill.pb.h"
#include "schema/enumeration.h"

namespace character {

AdditionalParameterSet PassiveSkillAdditionalParameter::CalcByTable(const PassiveSkillTable& table,
                                                                    const PassiveSkillFilter& filter) {
  AdditionalParameterSet result;
  for (const auto& [id, count] : table) {
    const auto skill = master::Find<pmaster::PassiveSkill>(id);
    if (!skill) {
      engine::LogError(engine::Format("passive skill master is not exists: {0}", id));
      continue;
    }
    const auto type = schema::Known<master::PassiveSkillType>(skill->type());
    if (type != master::PassiveSkillType::Character && type != master::PassiveSkillType::Party) continue;
    if (filter && !filter(*skill)) continue;

    // A value of 5 with a count of 3 gives 15, the same as three separate copies.
    const double amount = count * static_cast<double>(skill->op_value());
    const bool isAddition =
        schema::Known<master::PassiveSkillOpType>(skill->op_type()) == master::PassiveSkillOpType::Addition;
    // Parameters that aren't base parameters take the amount in add whatever the operation type;
    // rate is used for base parameters alone.
    for (const Parameter kind : ToParameters(skill->target_param())) {
      auto& bonus = result[kind];
      (isAddition || !IsBaseParameter(kind) ? bonus.add : bonus.rate) += amount;
    }
  }
  return result;
}

}  // namespace character
