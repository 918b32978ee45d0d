// The passive skills that equipment and runes grant. A missing master row drops only its own contribution.

#pragma once

#include <map>
#include <memory>

#include "features/character/stats/rules/equipment_parameter.h"
#include "features/character/stats/rules/passive_skills/passive_skill_table.h"
#include "master/master_data.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class EquipmentLiberation;
class PassiveSkill;
}  // namespace pmaster
namespace puser {
class Rune;
}

namespace character {

// The stored rune table.
using OwnedRunes = std::map<uint64_t, std::shared_ptr<const puser::Rune>>;

struct EquipmentPassiveSkill {
  // Fixed skills, option slots and the current awakening level.
  static PassiveSkillTable CreateTable(EquipmentSpan equipments);
  // The rows in the order of the ids; empty slots and unknown ids are left out.
  static master::List<pmaster::PassiveSkill> CreateOptions(std::span<const uint32_t> optionIds);
  static master::List<pmaster::PassiveSkill> CreateAwakeningPassiveSkill(std::span<const uint32_t> passiveSkillIds);
};

// The skills in the piece's three option slots.
master::List<pmaster::PassiveSkill> GetOptionSkills(const puser::Equipment& equipment);

struct RunePassiveSkill {
  // The owned runes that are set into the pieces.
  static PassiveSkillTable CreateTable(EquipmentSpan equipments, const OwnedRunes& runes);
  static PassiveSkillTable CreateTable(const puser::Rune& rune);
};

struct StylishPassiveSkill {
  // Some groups only help up to a job level.
  static PassiveSkillTable CreateTable(EquipmentSpan equipments, uint32_t jobLevel);
};

struct EquipmentLiberationPassiveSkill {
  // The steps that the player has unlocked.
  static PassiveSkillTable CreateTable(EquipmentSpan equipments, const app::StoredContext& stored);
  static PassiveSkillTable CreateTable(const pmaster::EquipmentLiberation& step);
};

}  // namespace character
