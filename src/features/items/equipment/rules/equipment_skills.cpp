/*
 * Gathers the skills of a piece in forms ready to show or add up. Weapon skills come from the
 * level stored for each slot, joined with the master row of that level. Options are reduced to
 * passive skill ids and handed to the parameter factory. Limit break skills are read from master
 * rows alone, apart from the rarity that selects them.
 */
#include "features/items/equipment/rules/equipment_skills.h"

#include <algorithm>

#include "app/stored_data/equipment_queries.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/character/stats/rules/passive_skills/equipment_passive_skills.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/skills.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_item.pb.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

std::vector<character::PassiveSkillDescription> DescribeSkills(const pmaster::EquipmentPassiveSkill& row) {
  std::vector<character::PassiveSkillDescription> descriptions;
  for (const uint32_t id : {row.passive_skill_id_1(), row.passive_skill_id_2()}) {
    if (id == 0) continue;
    // An id without a master row is skipped like id 0, so the list holds zero to two descriptions.
    if (const auto skill = master::Find<pmaster::PassiveSkill>(id))
      descriptions.push_back(character::PassiveSkillDescription::CreateOrEmpty(*skill));
  }
  return descriptions;
}

}  // namespace

std::vector<EquipmentActiveSkill> EquipmentActiveSkill::Create(const puser::Equipment& equipment) {
  const auto levels = app::GetSkillLevels(equipment);
  const uint32_t maxLevel = master::WeaponSkillLvMaster::FindMaxLevel(equipment.equipment_id());
  std::vector<EquipmentActiveSkill> skills;
  for (size_t slot = 0; slot < levels.size(); ++slot) {
    if (levels[slot] == 0) continue;
    // Each slot looks up the row of its own level and then takes only its own id from it. Levels
    // 3, 1 and 0 read the rows for 3 and 1, and the third slot is skipped.
    const auto row = master::WeaponSkillLvMaster::FindEquipmentIdAndLv(equipment.equipment_id(), levels[slot]);
    if (!row) continue;
    const std::array ids{row->active_skill_id_slot1(), row->active_skill_id_slot2(), row->active_skill_id_slot3()};
    // The try block sits inside the loop so that an ArgumentError costs only this slot. It is
    // logged and the remaining slots are still added.
    try {
      skills.push_back({character::MasterActiveSkillRepository::Find(ids[slot]), levels[slot], maxLevel, slot});
    } catch (const engine::ArgumentError& error) {
      engine::LogError(error.what());
    }
  }
  return skills;
}

character::ParameterEntity ParamOptionParameter(const puser::Equipment& equipment) {
  std::vector<uint32_t> skillIds;
  for (const auto* skill : character::GetOptionSkills(equipment)) skillIds.push_back(skill->id());
  return character::ParameterFactory::CreateByPassiveSkillIds(skillIds);
}

std::vector<std::vector<character::PassiveSkillDescription>> GetLimitBreakPassiveSkillDescriptionsList(
    const puser::Equipment& equipment) {
  // Equipment that can become LR has rows for both rarities.
  const uint32_t rarity = std::max<uint32_t>(equipment.rarity(), proto::Rarity::Ur);
  const auto rows = master::MasterCache::GetEquipmentPassiveSkills(equipment.equipment_id());
  std::vector<std::vector<character::PassiveSkillDescription>> list;
  for (const auto* row : master::SortedBy<&pmaster::EquipmentPassiveSkill::limit_break>(rows)) {
    // Rarities below Ur are raised to Ur, so a lower piece previews the Ur rows, and an Lr piece
    // sees only the Lr ones. The row for limit break 0 is left out. A row without usable skills
    // still adds an empty entry, which keeps one entry per row.
    if (row->rarity() == rarity && row->limit_break() != 0) list.push_back(DescribeSkills(*row));
  }
  return list;
}

}  // namespace items
