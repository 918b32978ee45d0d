// Passive skills that act during a battle. Those that only raise stats are part of a fighter's stats from the start.

#pragma once

#include <cstdint>
#include <map>

#include "master/queries/skill_types.h"

namespace pmaster {
class PassiveSkill;
class PassiveSkillCondition;
}  // namespace pmaster

namespace world {

struct Fighter;

// Counts what a fighter does and suffers, for the conditions of passive skills.
class Deeds {
 public:
  using Condition = master::PassiveSkillConditionType;
  using Record = master::PassiveSkillRecordType;

  void Note(Condition what) { ++counts[{what, Record::None}]; }
  void Note(Record what) { ++counts[{Condition::Record, what}]; }
  void Forget(Record what) { counts.erase({Condition::Record, what}); }  // resets a count of deeds in a row
  uint32_t Count(Condition what, Record record) const;

 private:
  std::map<std::pair<Condition, Record>, uint32_t> counts;
};

class BattlePassive {
 public:
  // An unknown id is a NullReference.
  BattlePassive(uint32_t id, uint32_t equipmentId);

  static bool ActsInBattle(const pmaster::PassiveSkill& skill);

  master::PassiveSkillType Type() const;
  const pmaster::PassiveSkill& Skill() const { return *skill; }
  uint32_t EquipmentId() const { return equipmentId; }  // the equipment that grants the skill, or 0

  void Advance(float seconds) { coolLeft -= seconds; }
  // Whether the condition has been met again since the last call.
  bool HasComeTrue(const Fighter& owner);
  // Returns whether the skill may act now. If so, its cool time begins and one use is spent.
  bool Use();
  // Its share of a stat's multiplier; 0 while the condition isn't met.
  double StatRate(const Fighter& owner, uint32_t targetParam) const;

 private:
  uint32_t TimesMet(const Fighter& owner) const;

  const pmaster::PassiveSkill* skill;
  const pmaster::PassiveSkillCondition* condition = nullptr;
  uint32_t equipmentId;
  uint32_t timesMet = 0;
  uint32_t uses = 0;
  float coolLeft = 0;
};

}  // namespace world
