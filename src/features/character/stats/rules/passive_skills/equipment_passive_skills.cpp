/*
 * Collects the passive skills of equipment pieces and of the runes set into them. The CreateTable
 * methods that take a span visit the pieces, find the master rows for a piece's present state and
 * count their skill ids in one table, so equal skills on several pieces add up. CreateOptions and
 * CreateAwakeningPassiveSkill return the skill rows themselves instead and keep repeated ones.
 */
#include "features/character/stats/rules/passive_skills/equipment_passive_skills.h"

#include "app/stored_data/contents_queries.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/rune.pb.h"
#include "pmaster/skill.pb.h"
#include "schema/enumeration.h"

namespace character {
namespace {

using master::MasterCache;

std::array<uint32_t, 3> OptionIds(const puser::Equipment& piece) {
  return {piece.param_option1(), piece.param_option2(), piece.param_option3()};
}

// 0 for an empty slot or an unknown option.
uint32_t OptionSkillId(uint32_t optionId) {
  if (optionId == 0) return 0;
  const auto option = master::Find<pmaster::TargetParamOption>(optionId);
  return option ? option->passive_skill_id() : 0;
}

// Dropped ids leave no gap, so a position in rows doesn't tell which slot it came from: with
// option slots 1 and 3 filled, the result has two rows.
void AppendSkillRow(uint32_t id, master::List<pmaster::PassiveSkill>& rows) {
  if (id == 0) return;
  if (const auto row = master::Find<pmaster::PassiveSkill>(id)) rows.push_back(row);
}

// The equipment row leads from the piece to its awakening id, and that id together with the
// piece's awakening level picks one row. The rows of lower levels are not added.
void AddAwakeningSkills(const puser::Equipment& piece, PassiveSkillTable& table) {
  const auto equipment = master::Find<pmaster::Equipment>(piece.equipment_id());
  if (!equipment)
    return engine::LogError(engine::Format("Equipment master is not find. equipment_id:{0}.", piece.equipment_id()));
  if (const auto row = MasterCache::GetEquipmentAwakening(equipment->equipment_awakening_id(), piece.awakening()))
    table.AddEach({row->passive_skill_id_1(), row->passive_skill_id_2(), row->passive_skill_id_3(),
                   row->passive_skill_id_4(), row->passive_skill_id_5()});
}

void AddRuneSkills(const puser::Rune& rune, PassiveSkillTable& table) {
  if (const auto row = MasterCache::GetRunePassiveSkill(rune.rune_id(), rune.level()))
    table.AddEach({row->passive_skill_id_1(), row->passive_skill_id_2(), row->passive_skill_id_3()});
}

}  // namespace

PassiveSkillTable EquipmentPassiveSkill::CreateTable(EquipmentSpan equipments) {
  PassiveSkillTable table;
  for (const auto* piece : equipments) {
    if (const auto fixed =
            MasterCache::GetEquipmentPassiveSkill(piece->equipment_id(), piece->rarity(), piece->limit_break()))
      table.AddEach({fixed->passive_skill_id_1(), fixed->passive_skill_id_2()});
    // An option id is not a skill id and is first resolved through TargetParamOption. Empty slots
    // come back as 0, which Add ignores.
    for (const uint32_t option : OptionIds(*piece)) table.Add(OptionSkillId(option));
    // Awakening 0 skips the lookup, so a piece without awakening logs no error when its equipment
    // row is missing.
    if (piece->awakening() != 0) AddAwakeningSkills(*piece, table);
  }
  return table;
}

master::List<pmaster::PassiveSkill> EquipmentPassiveSkill::CreateOptions(std::span<const uint32_t> optionIds) {
  master::List<pmaster::PassiveSkill> rows;
  for (const uint32_t option : optionIds) AppendSkillRow(OptionSkillId(option), rows);
  return rows;
}

master::List<pmaster::PassiveSkill> EquipmentPassiveSkill::CreateAwakeningPassiveSkill(
    std::span<const uint32_t> passiveSkillIds) {
  master::List<pmaster::PassiveSkill> rows;
  for (const uint32_t id : passiveSkillIds) AppendSkillRow(id, rows);
  return rows;
}

master::List<pmaster::PassiveSkill> GetOptionSkills(const puser::Equipment& equipment) {
  return EquipmentPassiveSkill::CreateOptions(OptionIds(equipment));
}

PassiveSkillTable RunePassiveSkill::CreateTable(EquipmentSpan equipments, const OwnedRunes& runes) {
  PassiveSkillTable table;
  for (const auto* piece : equipments) {
    // These are keys of the owned runes, not master ids; the rune found in the map supplies the
    // rune_id and level for the master lookup. An id that isn't in the map is skipped.
    for (const uint64_t id : {piece->rune1(), piece->rune2(), piece->rune3(), piece->rune4(), piece->rune5(),
                              piece->rune6(), piece->rune_ex()}) {
      if (id == 0) continue;
      if (const auto rune = runes.find(id); rune != runes.end()) AddRuneSkills(*rune->second, table);
    }
  }
  return table;
}

PassiveSkillTable RunePassiveSkill::CreateTable(const puser::Rune& rune) {
  PassiveSkillTable table;
  AddRuneSkills(rune, table);
  return table;
}

PassiveSkillTable StylishPassiveSkill::CreateTable(EquipmentSpan equipments, uint32_t jobLevel) {
  PassiveSkillTable table;
  for (const auto* piece : equipments) {
    const auto row = MasterCache::GetEquipmentSpecialEffectEnhanceGroup(piece->equipment_id(), piece->level());
    // A limit of 0 means no limit. Otherwise the limit itself still counts: with limit_job_lv 50,
    // job level 50 gets the skills and 51 doesn't.
    if (!row || (row->limit_job_lv() != 0 && jobLevel > row->limit_job_lv())) continue;
    table.AddEach(
        {row->passive_skill_id_1(), row->passive_skill_id_2(), row->passive_skill_id_3(), row->passive_skill_id_4()});
  }
  return table;
}

PassiveSkillTable EquipmentLiberationPassiveSkill::CreateTable(EquipmentSpan equipments,
                                                               const app::StoredContext& stored) {
  const auto& progress = stored.Get<proto::StoredEquipmentLiberation>();
  PassiveSkillTable table;
  for (const auto* piece : equipments) {
    // Progress is keyed by the piece's own id, while the steps below come from its equipment_id,
    // so two pieces of the same equipment can differ in what they have unlocked.
    const auto unlocked = progress.find(piece->id());
    if (unlocked == progress.end()) continue;
    // Unlocked steps add up; each is checked by its own rarity and seq_id.
    for (const auto* step : master::AllWith<&pmaster::EquipmentLiberation::equipment_id>(piece->equipment_id()))
      if (app::IsDeliveried(*unlocked->second, schema::Known<proto::Rarity::Enum>(step->rarity()), step->seq_id()))
        table += CreateTable(*step);
  }
  return table;
}

PassiveSkillTable EquipmentLiberationPassiveSkill::CreateTable(const pmaster::EquipmentLiberation& step) {
  return CountPassiveSkills({step.passive_skill_id_1(), step.passive_skill_id_2()});
}

}  // namespace character
