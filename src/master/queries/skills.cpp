/*
 * Finds skill rows and decides how the value of a passive skill is written. The form follows from
 * the operation type, which the target parameter either fixes or leaves to the skill. GetOpType
 * settles this for a skill, and its display checks and FormatValue rest on the answer. The check
 * for a parameter alone has no skill to ask and falls back on a list of parameters.
 */
#include "master/queries/skills.h"

#include "app/text/number_text.h"
#include "engine/values/rounding.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_battle.pb.h"

namespace master {

using namespace pmaster;
using Param = proto::TargetParam;

RowPtr<ActiveSkillMetaTag> ActiveSkillMetaTagMaster::FindById(uint32_t metaTagId) {
  return FirstWith<&ActiveSkillMetaTag::id>(metaTagId);
}
Rows<SkillModule> SkillModuleMaster::FindAllByActiveSkillId(uint32_t activeSkillId) {
  return MasterCache::GetSkillModules(activeSkillId);
}
Rows<StatusAilmentGroup> StatusAilmentGroupMaster::FindAll() { return MasterRepository::Get<StatusAilmentGroup>(); }

Rows<WeaponSkillLv> WeaponSkillLvMaster::FindByEquipmentId(uint32_t equipmentId) {
  return AllWith<&WeaponSkillLv::equipment_id>(equipmentId);
}
RowPtr<WeaponSkillLv> WeaponSkillLvMaster::FindEquipmentIdAndLv(uint32_t equipmentId, uint32_t lv) {
  return MasterCache::GetEquipmentIdAndLv(equipmentId, lv);
}
uint32_t WeaponSkillLvMaster::FindMaxLevel(uint32_t equipmentId) {
  return Largest<&WeaponSkillLv::lv>(FindByEquipmentId(equipmentId));
}
Rows<WeaponSkillLvEnhance> WeaponSkillLvEnhanceMaster::FindAllByLevel(uint32_t level) {
  return AllWith<&WeaponSkillLvEnhance::lv>(level);
}

RowPtr<ActiveSkillGroup> FindGroup(const ActiveSkill& skill) {
  return Find<pmaster::ActiveSkillGroup>(skill.active_skill_group_id());
}
Rows<SkillModule> FindModules(const ActiveSkill& skill) {
  return SkillModuleMaster::FindAllByActiveSkillId(skill.id());
}
const std::string& GetName(const ActiveSkillGroup& group) { return MasterUtil::GetText(group.text_name()); }

// ---- Formatting of values.

uint32_t ToOpType(proto::TargetParam_Enum param) { return MasterCache::GetTargetParam(param); }

bool IsDisplayAtIntegerNumber(proto::TargetParam_Enum param) {
  switch (static_cast<PassiveSkillOpType>(ToOpType(param))) {
    case PassiveSkillOpType::Addition:
      return true;
    case PassiveSkillOpType::Multiplication:
      return false;
    default:
      // Reached when the parameter's type is neither addition nor multiplication. The range test
      // depends on the numbering of the enumerators: a parameter numbered between Hp and Agility
      // is shown as a whole number too.
      return (Param::Hp <= param && param <= Param::Agility) || param == Param::FixedDmgUp ||
             param == Param::FixedDmgDown;
  }
}

PassiveSkillOpType GetOpType(const PassiveSkill& skill) {
  constexpr uint32_t asTheSkillSays = 3;
  const uint32_t type = MasterCache::GetTargetParam(skill.target_param());
  // Type 3 hands the choice to the skill, and other types override it. For a skill with op_type 2,
  // a parameter of type 1 gives Addition, and one of type 3 gives Multiplication.
  return static_cast<PassiveSkillOpType>(type == asTheSkillSays ? skill.op_type() : type);
}
// Whatever isn't Addition counts as a percentage, None included.
bool IsDisplayAtIntegerNumber(const PassiveSkill& skill) { return GetOpType(skill) == PassiveSkillOpType::Addition; }
bool IsDisplayAtPercentNumber(const PassiveSkill& skill) { return !IsDisplayAtIntegerNumber(skill); }

std::string FormatValue(const PassiveSkill& skill, uint32_t decimalDigits) {
  if (IsDisplayAtPercentNumber(skill)) return app::ToPercentString(skill.op_value(), decimalDigits);
  // Added amounts lose their fraction, and decimalDigits has no effect on them: 1234.9 is written
  // from 1234.
  return app::ToCommaString(engine::TruncateTo<int64_t>(skill.op_value()));
}

}  // namespace master
