// Queries on equipment: its properties, its growth and the costs.

#pragma once

#include <array>
#include <string>

#include "app/text/localized_format_string.h"
#include "master/master_data.h"

namespace pmaster {
class EnhancementRank;
class Equipment;
class EquipmentAwakening;
class EquipmentAwakeningRecipe;
class EquipmentAwakeningReset;
class EquipmentLiberation;
class EquipmentLvGroup;
class EquipmentRarity;
class EquipmentRecycle;
class EquipmentSelling;
class EquipmentSpecialEffectEnhanceGroup;
class EquipmentVariationColor;
class Evolution;
}  // namespace pmaster

namespace master {

struct EquipmentLvGroupMaster {
  static Rows<pmaster::EquipmentLvGroup> FindAll();
  static RowPtr<pmaster::EquipmentLvGroup> FindBy(uint32_t category, uint32_t rarity, uint32_t level);
  // Returns only the levels that this number of limit breaks allows.
  static RowPtr<pmaster::EquipmentLvGroup> FindBy(uint32_t category, uint32_t rarity, uint32_t level,
                                                  uint32_t limitBreak);
  static List<pmaster::EquipmentLvGroup> FindAllBy(uint32_t category, uint32_t rarity, uint32_t limitBreak);
  static uint32_t FindMaxLevel(uint32_t category, uint32_t rarity, uint32_t limitBreak);
};

struct EnhancementRankMaster {
  static List<pmaster::EnhancementRank> FindAll(uint32_t category);  // sorted by rank
  static uint32_t FindMaxRank(uint32_t category);
  static uint32_t MinimumRank();
};

struct EvolutionMaster {
  static RowPtr<pmaster::Evolution> FindBy(uint32_t category, uint32_t rarity);
  static uint32_t FindMaxRarity(uint32_t category);
};

// The steps of an equipment's liberation, in order.
struct EquipmentLiberationMaster {
  static List<pmaster::EquipmentLiberation> FindById(uint32_t equipmentId, uint32_t rarity);
  static List<pmaster::EquipmentLiberation> FindById(uint32_t equipmentId);
};

struct EquipmentRarityMaster {
  static Rows<pmaster::EquipmentRarity> FindAllBy(uint32_t equipmentId);
};

struct EquipmentSellingMaster {
  static RowPtr<pmaster::EquipmentSelling> Find(uint32_t category, uint32_t rarity);
};

struct EquipmentRecycleMaster {
  static RowPtr<pmaster::EquipmentRecycle> Find(uint64_t id, uint32_t rarity);
};

struct EquipmentVariationColorMaster {
  static RowPtr<pmaster::EquipmentVariationColor> FindById(uint32_t equipmentId, uint32_t gender, uint32_t colorId);
  static Rows<pmaster::EquipmentVariationColor> FindAll(uint32_t equipmentId, uint32_t gender);
};

struct EquipmentSpecialEffectEnhanceGroupMaster {
  static Rows<pmaster::EquipmentSpecialEffectEnhanceGroup> FindAllByEquipmentId(uint32_t equipmentId);
};

struct CharacterAwakeningMaster {
  static Rows<pmaster::EquipmentAwakening> FindGroupById(uint32_t equipmentAwakeningId);
  static Rows<pmaster::EquipmentAwakeningRecipe> FindAwakeningRecipeAll();
  static RowPtr<pmaster::EquipmentAwakeningReset> FindAwakeningResetByLevel(uint32_t level);
};

// ---- One piece of equipment.

std::string GetName(const pmaster::Equipment& equipment);
bool HasActiveSkill(const pmaster::Equipment& equipment);
// The six slots and the extra one; 0 for a missing slot.
std::array<uint32_t, 7> GetRuneSlotIds(const pmaster::Equipment& equipment);
bool HasExRuneSlot(const pmaster::Equipment& equipment);

// ---- Equipment categories: `category` is a proto::EquipmentGroupCategory::Enum.

// Groups the categories into three kinds.
enum class EquipmentGroupCategory : uint32_t { Weapon = 1, Armor = 2, Accessory = 3 };
constexpr bool IsEqual(EquipmentGroupCategory category, uint32_t x) { return static_cast<uint32_t>(category) == x; }

// Tells which of the two inventories contains the category.
bool IsCharacterInventory(uint32_t category);
bool IsAccessoryInventory(uint32_t category);
// The name of the equipment slot for the category.
app::LocalizedFormatString LocalizeSlot(uint32_t category);

}  // namespace master
