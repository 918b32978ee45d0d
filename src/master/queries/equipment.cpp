/*
 * Answers queries on the growth, variants, sale and recycling of equipment, and classifies pieces
 * and categories. The queries select rows by key columns such as category and rarity; some then
 * filter them, sort them by rank or step, or reduce them to the largest value. Level queries that
 * take a limit break share one condition, so the list of levels and the maximum level agree. The
 * functions at the end work on a given row or category number and need at most a text from the
 * tables.
 */
#include "master/queries/equipment.h"

#include "engine/errors.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "proto/enum_item.pb.h"

namespace master {

using namespace pmaster;
using Category = proto::EquipmentGroupCategory;
using app::Term;

namespace {

// A row with limit_break 2 is open at 2 and 3, but not at 1.
auto OpenedBy(uint32_t limitBreak) {
  return [limitBreak](const EquipmentLvGroup& row) { return row.limit_break() <= limitBreak; };
}

}  // namespace

Rows<EquipmentLvGroup> EquipmentLvGroupMaster::FindAll() { return MasterRepository::Get<EquipmentLvGroup>(); }
// Ignores limit breaks, so it also finds levels that a piece cannot reach yet.
RowPtr<EquipmentLvGroup> EquipmentLvGroupMaster::FindBy(uint32_t category, uint32_t rarity, uint32_t level) {
  using Row = EquipmentLvGroup;
  return FirstWith<&Row::equipment_category, &Row::rarity, &Row::lv>(category, rarity, level);
}
RowPtr<EquipmentLvGroup> EquipmentLvGroupMaster::FindBy(uint32_t category, uint32_t rarity, uint32_t level,
                                                        uint32_t limitBreak) {
  using Row = EquipmentLvGroup;
  // Tests all rows of that level, so one that needs too many limit breaks does not hide a later
  // one that is allowed.
  return First(AllWith<&Row::equipment_category, &Row::rarity, &Row::lv>(category, rarity, level),
               OpenedBy(limitBreak));
}
List<EquipmentLvGroup> EquipmentLvGroupMaster::FindAllBy(uint32_t category, uint32_t rarity, uint32_t limitBreak) {
  using Row = EquipmentLvGroup;
  return Where(AllWith<&Row::equipment_category, &Row::rarity>(category, rarity), OpenedBy(limitBreak));
}
// If levels 10, 20 and 30 need 0, 1 and 2 limit breaks, one limit break gives 20.
uint32_t EquipmentLvGroupMaster::FindMaxLevel(uint32_t category, uint32_t rarity, uint32_t limitBreak) {
  return Largest<&EquipmentLvGroup::lv>(FindAllBy(category, rarity, limitBreak));
}

List<EnhancementRank> EnhancementRankMaster::FindAll(uint32_t category) {
  return SortedBy<&EnhancementRank::rank>(AllWith<&EnhancementRank::equipment_category>(category));
}
uint32_t EnhancementRankMaster::FindMaxRank(uint32_t category) {
  return Largest<&EnhancementRank::rank>(AllWith<&EnhancementRank::equipment_category>(category));
}
// Comes from a constant, not from the rank table. Without a usable constant the result is 0, as no
// other fallback is passed.
uint32_t EnhancementRankMaster::MinimumRank() {
  return MasterUtil::GetConstantValue<uint32_t>("equipment_enhancement_bonus_m");
}

RowPtr<Evolution> EvolutionMaster::FindBy(uint32_t category, uint32_t rarity) {
  return FirstWith<&Evolution::equipment_category, &Evolution::rarity>(category, rarity);
}
uint32_t EvolutionMaster::FindMaxRarity(uint32_t category) {
  return Largest<&Evolution::rarity>(AllWith<&Evolution::equipment_category>(category));
}

List<EquipmentLiberation> EquipmentLiberationMaster::FindById(uint32_t equipmentId, uint32_t rarity) {
  using Row = EquipmentLiberation;
  return SortedBy<&Row::seq_id>(AllWith<&Row::equipment_id, &Row::rarity>(equipmentId, rarity));
}
// Rarity is not part of the sort key, so the steps of several rarities are ordered by seq_id
// alone.
List<EquipmentLiberation> EquipmentLiberationMaster::FindById(uint32_t equipmentId) {
  return SortedBy<&EquipmentLiberation::seq_id>(AllWith<&EquipmentLiberation::equipment_id>(equipmentId));
}

Rows<EquipmentRarity> EquipmentRarityMaster::FindAllBy(uint32_t equipmentId) {
  return AllWith<&EquipmentRarity::equipment_id>(equipmentId);
}

RowPtr<EquipmentSelling> EquipmentSellingMaster::Find(uint32_t category, uint32_t rarity) {
  return FirstWith<&EquipmentSelling::equipment_category, &EquipmentSelling::rarity>(category, rarity);
}

RowPtr<EquipmentRecycle> EquipmentRecycleMaster::Find(uint64_t id, uint32_t rarity) {
  // Only ids that fit into 32 bits can belong to a row. Without this test 4294967297 could be cut
  // to 1 and find the wrong row.
  const bool isMasterId = id == static_cast<uint32_t>(id);
  return isMasterId ? FirstWith<&EquipmentRecycle::id, &EquipmentRecycle::rarity>(id, rarity) : nullptr;
}

RowPtr<EquipmentVariationColor> EquipmentVariationColorMaster::FindById(uint32_t equipmentId, uint32_t gender,
                                                                        uint32_t colorId) {
  return First(FindAll(equipmentId, gender), [colorId](const auto& row) { return row.color_id() == colorId; });
}
Rows<EquipmentVariationColor> EquipmentVariationColorMaster::FindAll(uint32_t equipmentId, uint32_t gender) {
  using Row = EquipmentVariationColor;
  return AllWith<&Row::equipment_id, &Row::gender>(equipmentId, gender);
}

Rows<EquipmentSpecialEffectEnhanceGroup> EquipmentSpecialEffectEnhanceGroupMaster::FindAllByEquipmentId(
    uint32_t equipmentId) {
  return AllWith<&EquipmentSpecialEffectEnhanceGroup::equipment_id>(equipmentId);
}

Rows<EquipmentAwakening> CharacterAwakeningMaster::FindGroupById(uint32_t equipmentAwakeningId) {
  return AllWith<&EquipmentAwakening::id>(equipmentAwakeningId);
}
Rows<EquipmentAwakeningRecipe> CharacterAwakeningMaster::FindAwakeningRecipeAll() {
  return MasterRepository::Get<EquipmentAwakeningRecipe>();
}
// The reset depends on the level alone, not on the category or rarity.
RowPtr<EquipmentAwakeningReset> CharacterAwakeningMaster::FindAwakeningResetByLevel(uint32_t level) {
  return FirstWith<&EquipmentAwakeningReset::level>(level);
}

// ---- One piece of equipment.

std::string GetName(const Equipment& equipment) {
  // Id 0 means that there is no name. Testing it first avoids the error that GetText logs for a
  // missing text.
  return equipment.text_name() == 0 ? "" : MasterUtil::GetText(equipment.text_name());
}
// StylishWeapon is a category of its own and does not count.
bool HasActiveSkill(const Equipment& equipment) { return equipment.equipment_category() == Category::Weapon; }
// Positions are fixed: indexes 0 to 5 are slots 1 to 6, and index 6 is the extra slot. Zeros are
// kept, so that an index still tells the slot.
std::array<uint32_t, 7> GetRuneSlotIds(const Equipment& equipment) {
  return {equipment.rune_slot_id_1(), equipment.rune_slot_id_2(), equipment.rune_slot_id_3(),
          equipment.rune_slot_id_4(), equipment.rune_slot_id_5(), equipment.rune_slot_id_6(),
          equipment.rune_slot_id_ex()};
}
bool HasExRuneSlot(const Equipment& equipment) { return equipment.rune_slot_id_ex() != 0; }

// ---- Equipment categories.

bool IsCharacterInventory(uint32_t category) {
  return category == Category::Weapon || category == Category::Armor || category == Category::StylishHead ||
         category == Category::StylishBody;
}
bool IsAccessoryInventory(uint32_t category) {
  // StylishWeapon belongs here, not with Weapon. The two inventories share no category and
  // together cover the eight that LocalizeSlot names; for other numbers both functions return
  // false.
  return category == Category::Accessory1 || category == Category::Accessory2 || category == Category::StylishWeapon ||
         category == Category::StylishDevice;
}

// The term keys do not always follow the category names: Weapon uses the front term and Armor the
// rear one.
app::LocalizedFormatString LocalizeSlot(uint32_t category) {
  switch (category) {
    case Category::Weapon:
      return Term("EquipmentFront");
    case Category::Armor:
      return Term("EquipmentRear");
    case Category::Accessory1:
      return Term("EquipmentAccessory1");
    case Category::Accessory2:
      return Term("EquipmentAccessory2");
    case Category::StylishHead:
      return Term("EquipmentStylishHead");
    case Category::StylishBody:
      return Term("EquipmentStylishBody");
    case Category::StylishWeapon:
      return Term("EquipmentStylishWeapon");
    case Category::StylishDevice:
      return Term("EquipmentStylishDevice");
    default:
      // Throws instead of returning an empty name, so a new category needs a case here and a place
      // in one of the inventories.
      throw engine::ArgumentError("Invalid equipment category", std::to_string(category));
  }
}

}  // namespace master
