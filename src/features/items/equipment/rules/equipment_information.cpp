/*
 * Builds the contents of the equipment detail tabs from a piece and its master rows. Category and
 * passive skill rows decide which tabs appear. The support skill list picks, for each of two skill
 * slots, the row the piece stands on or the next one ahead. The rune list joins the slots from
 * EquipmentRune::Create with the count from RuneSlotNum to mark which are still locked.
 */
#include "features/items/equipment/rules/equipment_information.h"

#include "app/text/localized_format_string.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "puser/equipment.pb.h"

namespace items {

std::vector<EquipmentInformationTab> GetInformationTabs(const pmaster::Equipment& master) {
  using enum EquipmentInformationTab;
  if (!IsStylishEquipment(master.equipment_category())) return {Detail, Skill, Rune, Awaken};
  if (::master::MasterCache::GetEquipmentPassiveSkills(master.id()).empty()) return {Detail};
  return {Detail, Skill};
}

std::vector<EquipmentPassiveSkillInfo> EquipmentPassiveSkillInfo::Create(const puser::Equipment& equipment) {
  std::vector<EquipmentPassiveSkillInfo> slots(2);
  for (const auto* row : master::MasterCache::GetEquipmentPassiveSkills(equipment.equipment_id())) {
    // Rows behind the piece in either rarity or limit break are passed over. At limit break 2, the
    // row for 1 of the same rarity is skipped, the row for 2 counts as learned, and the row for 3
    // is still to come.
    if (row->rarity() < equipment.rarity() || row->limit_break() < equipment.limit_break()) continue;
    const bool isLearned = row->rarity() == equipment.rarity() && row->limit_break() == equipment.limit_break();
    const uint32_t skillIds[] = {row->passive_skill_id_1(), row->passive_skill_id_2()};
    for (size_t slot = 0; slot < slots.size(); ++slot) {
      // The first row with a nonzero id claims the slot, so the order of the master rows matters.
      // An id of 0 leaves the slot open for a later row.
      if (slots[slot].passiveSkillId == 0) slots[slot] = {row->rarity(), row->limit_break(), skillIds[slot], isLearned};
    }
  }
  // Ids without a passive skill row are dropped, so the result may be shorter than two and an
  // index no longer tells the slot.
  std::erase_if(slots, [](const auto& slot) { return !master::Find<pmaster::PassiveSkill>(slot.passiveSkillId); });
  return slots;
}

std::string EquipmentPassiveSkillInfo::GetReleaseConditionText() const {
  std::string text = app::Term("RarityFormat", rarity);
  if (limitBreak != 0) text += std::string(app::Term("LimitExceededLabel")) + std::to_string(limitBreak);
  return text + std::string(app::Term("SkillDetail/SupportSkillRelease"));
}

std::vector<RuneSlotRow> RuneSlotRow::Create(const puser::Equipment& equipment, const RuneTable& runes) {
  constexpr int kExtraSlot = kRuneSlotCount - 1;
  const pmaster::Equipment& row = MasterOf(equipment);
  const auto slots = EquipmentRune::Create(equipment, row, runes);
  const int openSlots = RuneSlotNum(equipment);
  std::vector<RuneSlotRow> rows;
  // The extra slot has index 6, so it unlocks only when all seven are open. With four open,
  // indexes 0 to 3 are free and 4 to 6 are locked.
  if (master::HasExRuneSlot(row)) rows.push_back({slots[kExtraSlot], kExtraSlot >= openSlots, true});
  for (int slot = 0; slot < kExtraSlot; ++slot) rows.push_back({slots[slot], slot >= openSlots, false});
  return rows;
}

const pmaster::EquipmentAwakening& CurrentAwakening(const puser::Equipment& equipment) {
  for (const auto* row :
       master::CharacterAwakeningMaster::FindGroupById(MasterOf(equipment).equipment_awakening_id())) {
    if (row->lv() == equipment.awakening()) return *row;
  }
  // The default instance lives as long as the program, so returning a reference to it is valid.
  return pmaster::EquipmentAwakening::default_instance();
}

}  // namespace items
