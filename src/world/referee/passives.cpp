#include "world/referee/passives.h"

#include <algorithm>

#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "world/referee/fighter.h"

namespace world {

using master::PassiveSkillType;

uint32_t Deeds::Count(Condition what, Record record) const {
  const auto found = counts.find({what, record});
  return found == counts.end() ? 0 : found->second;
}

BattlePassive::BattlePassive(uint32_t id, uint32_t equipmentId)
    : skill(&*master::Find<pmaster::PassiveSkill>(id)), equipmentId(equipmentId) {
  if (const uint32_t conditionId = skill->passive_skill_condition_id())
    condition = &*master::FirstWith<&pmaster::PassiveSkillCondition::id>(conditionId);
}

bool BattlePassive::ActsInBattle(const pmaster::PassiveSkill& skill) {
  return static_cast<PassiveSkillType>(skill.type()) >= PassiveSkillType::Stage;
}

PassiveSkillType BattlePassive::Type() const { return static_cast<PassiveSkillType>(skill->type()); }

// For a state: 1 while it lasts. For a count: how many times the required number has been reached.
uint32_t BattlePassive::TimesMet(const Fighter& owner) const {
  using enum master::PassiveSkillConditionType;
  const auto type = static_cast<master::PassiveSkillConditionType>(condition->type());
  const auto percent = static_cast<float>(condition->value());
  if (type == HPRateLess) return owner.IsAlive() && owner.HpRate() * 100 <= percent;
  if (type == HPRateMore) return owner.HpRate() * 100 >= percent;
  const auto record = static_cast<Deeds::Record>(type == Record ? condition->sub_type() : 0);
  return owner.deeds.Count(type, record) / std::max(condition->value(), 1u);
}

bool BattlePassive::HasComeTrue(const Fighter& owner) {
  if (!condition) return false;
  const uint32_t before = std::exchange(timesMet, TimesMet(owner));
  return timesMet > before;
}

bool BattlePassive::Use() {
  const uint32_t most = Type() == PassiveSkillType::Stage ? 1 : condition ? condition->count() : 0;
  const bool isUsedUp = most != 0 && uses >= most;
  if (coolLeft > 0 || isUsedUp) return false;
  ++uses;
  coolLeft = condition ? condition->cool_time() : 0;
  return true;
}

double BattlePassive::StatRate(const Fighter& owner, uint32_t targetParam) const {
  if (Type() != PassiveSkillType::ConditionalParamter || skill->target_param() != targetParam) return 0;
  return condition && TimesMet(owner) > 0 ? skill->op_value() : 0;
}

}  // namespace world
