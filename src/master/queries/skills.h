// Queries on the skills of weapons and jobs, and the formatting of their values.

#pragma once

#include <string>

#include "master/master_data.h"

namespace pmaster {
class ActiveSkill;
class ActiveSkillGroup;
class ActiveSkillMetaTag;
class PassiveSkill;
class SkillModule;
class StatusAilmentGroup;
class WeaponSkillLv;
class WeaponSkillLvEnhance;
}  // namespace pmaster
namespace proto {
enum TargetParam_Enum : int;
}

namespace master {

struct ActiveSkillMetaTagMaster {
  static RowPtr<pmaster::ActiveSkillMetaTag> FindById(uint32_t metaTagId);
};
struct SkillModuleMaster {
  static Rows<pmaster::SkillModule> FindAllByActiveSkillId(uint32_t activeSkillId);
};
struct StatusAilmentGroupMaster {
  static Rows<pmaster::StatusAilmentGroup> FindAll();
};

struct WeaponSkillLvMaster {
  static Rows<pmaster::WeaponSkillLv> FindByEquipmentId(uint32_t equipmentId);
  static RowPtr<pmaster::WeaponSkillLv> FindEquipmentIdAndLv(uint32_t equipmentId, uint32_t lv);
  static uint32_t FindMaxLevel(uint32_t equipmentId);
};
struct WeaponSkillLvEnhanceMaster {
  static Rows<pmaster::WeaponSkillLvEnhance> FindAllByLevel(uint32_t level);  // a row for each rarity
};

// ---- One active skill.

RowPtr<pmaster::ActiveSkillGroup> FindGroup(const pmaster::ActiveSkill& skill);
Rows<pmaster::SkillModule> FindModules(const pmaster::ActiveSkill& skill);
const std::string& GetName(const pmaster::ActiveSkillGroup& group);

// ---- Formatting of values: added amounts are shown as whole numbers, factors as percentages.

enum class PassiveSkillOpType : uint32_t { None = 0, Addition = 1, Multiplication = 2 };

uint32_t ToOpType(proto::TargetParam_Enum param);
bool IsDisplayAtIntegerNumber(proto::TargetParam_Enum param);

PassiveSkillOpType GetOpType(const pmaster::PassiveSkill& skill);
bool IsDisplayAtIntegerNumber(const pmaster::PassiveSkill& skill);
bool IsDisplayAtPercentNumber(const pmaster::PassiveSkill& skill);
std::string FormatValue(const pmaster::PassiveSkill& skill, uint32_t decimalDigits);

}  // namespace master
