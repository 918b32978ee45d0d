/*
 * Gives the numbered fields of a piece an array form, so that callers can loop over slots by
 * index. GetRuneIds fixes the numbering that the other rune functions rely on. RuneSlotNum tells
 * how many slots are open, counted from index 0, and the search for a free slot stops there.
 * EquipmentRune::Create covers all seven slots, open or not, and joins each with the player's rune
 * and its master row.
 */
#include "features/items/equipment/rules/equipment_slots.h"

#include "app/stored_data/equipment_queries.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/look_up.h"
#include "master/queries/equipment.h"
#include "master/queries/runes.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"

namespace items {

// The order is the slot index: rune1 is 0 and rune_ex is 6. Changing it would shift each lookup by
// slot.
std::array<uint64_t, kRuneSlotCount> GetRuneIds(const puser::Equipment& equipment) {
  return {equipment.rune1(), equipment.rune2(), equipment.rune3(),  equipment.rune4(),
          equipment.rune5(), equipment.rune6(), equipment.rune_ex()};
}

uint64_t GetRuneId(const puser::Equipment& equipment, int slot) {
  return slot >= 0 && slot < kRuneSlotCount ? GetRuneIds(equipment)[slot] : 0;
}

std::vector<uint64_t> GetEquipRuneIds(const puser::Equipment& equipment) {
  std::vector<uint64_t> ids;
  std::ranges::remove_copy(GetRuneIds(equipment), std::back_inserter(ids), 0u);
  return ids;
}

bool AnyEquipRune(const puser::Equipment& equipment) {
  // Fewer than seven zeros means that at least one slot is filled.
  return std::ranges::count(GetRuneIds(equipment), 0u) < kRuneSlotCount;
}

int RuneSlotNum(const puser::Equipment& equipment) {
  constexpr uint32_t kLimitBreaksForAllSlots = 5;
  constexpr std::array kByRarity{0, 0, 0, 2, 3, 4, 5, 5};  // None, N, Hn, R, Hr, Sr, Ur, Lr
  // Five limit breaks open all seven slots whatever the rarity. Below that, rarity indexes the
  // table: Sr is 5 and gives 4 slots, and Ur and Lr both give 5, so the sixth and the extra slot
  // need the limit breaks. A rarity past the table gives 0 instead of reading out of bounds.
  if (equipment.limit_break() >= kLimitBreaksForAllSlots) return kRuneSlotCount;
  return equipment.rarity() < kByRarity.size() ? kByRarity[equipment.rarity()] : 0;
}

std::optional<int> GetEquipRuneSlotIndex(const puser::Equipment& equipment, uint64_t runeId) {
  const auto ids = GetRuneIds(equipment);
  const auto found = std::ranges::find(ids, runeId);
  if (found == ids.end()) return std::nullopt;
  return static_cast<int>(found - ids.begin());
}

std::optional<int> GetRuneSlotIndex(const puser::Equipment& equipment, proto::RuneType::Enum type) {
  const auto slotTypes = master::GetRuneSlotIds(MasterOf(equipment));
  for (int slot = 0; slot < RuneSlotNum(equipment); ++slot) {
    // A filled slot is passed over even if it takes the type, so no result can mean that the
    // matching slots are full, still closed or absent.
    if (GetRuneId(equipment, slot) != 0) continue;
    if (std::ranges::count(master::RuneSlotMaster::FindById(slotTypes[slot]), type) > 0) return slot;
  }
  return std::nullopt;
}

std::array<EquipmentRune, kRuneSlotCount> EquipmentRune::Create(const puser::Equipment& equipment,
                                                                const pmaster::Equipment& row, const RuneTable& runes) {
  const auto slotTypes = master::GetRuneSlotIds(row);
  std::array<EquipmentRune, kRuneSlotCount> slots;
  for (int i = 0; i < kRuneSlotCount; ++i) {
    slots[i].slotType = static_cast<proto::RuneSlotType::Enum>(slotTypes[i]);
    const auto rune = app::FindRecord(runes, GetRuneId(equipment, i));
    if (!rune) continue;
    slots[i].masterRune = master::Find<pmaster::Rune>(rune->rune_id());
    // The player's rune is set only once its master row is found, which keeps the two pointers
    // both set or both null. The slot type is already filled in either way.
    if (slots[i].masterRune) slots[i].userRune = rune;
  }
  return slots;
}

std::array<uint32_t, 3> GetParamOptions(const puser::Equipment& equipment) {
  return {equipment.param_option1(), equipment.param_option2(), equipment.param_option3()};
}

bool HasParamOption(const puser::Equipment& equipment) {
  // The empty braces give an array of zeros, so one nonzero option makes this true.
  return GetParamOptions(equipment) != std::array<uint32_t, 3>{};
}

std::array<float, 3> GetSkillCorrectionRates(const puser::Equipment& equipment) {
  return {equipment.weapon_skill_correction_rate1(), equipment.weapon_skill_correction_rate2(),
          equipment.weapon_skill_correction_rate3()};
}

bool HasWeaponSkill(const puser::Equipment& equipment) {
  return app::GetSkillLevels(equipment) != std::array<uint32_t, 3>{};
}

}  // namespace items
