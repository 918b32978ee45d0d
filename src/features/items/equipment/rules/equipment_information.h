// The contents of the tabs in the equipment detail.

#pragma once

#include <vector>

#include "features/character/skills/rules/passive_skill_description.h"
#include "features/items/equipment/rules/equipment_slots.h"

namespace pmaster {
class EquipmentAwakening;
}

namespace items {

enum class EquipmentInformationTab { Detail, Skill, Rune, Awaken };

// Skins have no runes and no awakening, and the skill tab only if they have skills.
std::vector<EquipmentInformationTab> GetInformationTabs(const pmaster::Equipment& master);

// A support skill that the piece has, or will gain next in that slot.
struct EquipmentPassiveSkillInfo {
  static std::vector<EquipmentPassiveSkillInfo> Create(const puser::Equipment& equipment);  // at most two

  std::string GetReleaseConditionText() const;

  uint32_t rarity = 0, limitBreak = 0;
  uint32_t passiveSkillId = 0;
  bool isLearned = false;
};

struct RuneSlotRow {
  // The extra slot first, if the piece has one.
  static std::vector<RuneSlotRow> Create(const puser::Equipment& equipment, const RuneTable& runes);

  EquipmentRune rune;
  bool isLock = false, isExRune = false;
};

// The row of the piece's awakening stage; an empty one while it has none.
const pmaster::EquipmentAwakening& CurrentAwakening(const puser::Equipment& equipment);

}  // namespace items
