/*
 * Holds the growth rules of equipment: level caps, experience, coin cost, and which blacksmith
 * menus a piece may enter. Most answers come from the level table, keyed by category, rarity and
 * limit break, where each row holds the experience for the step to its level. A piece stores its
 * total experience, so the functions compare that total with sums of rows. Previews are made on a
 * copy and leave the given record unchanged.
 */
#include "features/items/equipment/rules/equipment_growth.h"

#include "engine/errors.h"
#include "engine/values/rounding.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/master_util.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

using LevelTable = master::EquipmentLvGroupMaster;

// The levels that the piece's limit breaks have opened, ascending.
auto OpenLevels(const puser::Equipment& equipment) {
  return LevelTable::FindAllBy(GroupCategory(equipment), equipment.rarity(), equipment.limit_break());
}

// Gives 0 for categories without a key, such as the stylish ones, which makes their coin cost 0.
// Both accessory categories read the same constant.
int32_t LevelUpCostMultiple(proto::EquipmentGroupCategory::Enum category) {
  using Category = proto::EquipmentGroupCategory;
  constexpr std::pair<Category::Enum, const char*> kKeys[] = {
      {Category::Weapon, "weapon_level_up_cost_multiple"},
      {Category::Armor, "armor_level_up_cost_multiple"},
      {Category::Accessory1, "accessory_level_up_cost_multiple"},
      {Category::Accessory2, "accessory_level_up_cost_multiple"},
  };
  for (const auto& [each, key] : kKeys) {
    if (each == category) return master::MasterUtil::GetConstantValue<int32_t>(key);
  }
  return 0;
}

}  // namespace

uint32_t LevelMax(const puser::Equipment& equipment) { return LevelMax(equipment, equipment.limit_break()); }

// Takes the limit break separately, so a caller can ask for the cap at another stage than the
// piece's own, as IsLimitExceeded does with 0.
uint32_t LevelMax(const puser::Equipment& equipment, uint32_t limitBreak) {
  return LevelTable::FindMaxLevel(GroupCategory(equipment), equipment.rarity(), limitBreak);
}

uint32_t RemainTotalExp(const puser::Equipment& equipment) {
  uint32_t total = 0;
  for (const auto* row : OpenLevels(equipment)) total += row->required_exp();
  // The subtraction is clamped, as the values are unsigned. With steps of 0, 100 and 200 a total
  // of 120 leaves 180, while a total of 500 leaves 0.
  return total - std::min(total, equipment.exp());
}

// The full size of the step to the next level, regardless of progress already made in it; 0 when
// the limit break opens no further level.
uint32_t RequiredExp(const puser::Equipment& equipment) {
  const auto next =
      LevelTable::FindBy(GroupCategory(equipment), equipment.rarity(), equipment.level() + 1, equipment.limit_break());
  return next ? next->required_exp() : 0;
}

// Progress within the current level: with steps of 0 and 100 up to level 2, a total of 120 gives
// 20. The total must be at least the sum for the current level, because the subtraction is
// unsigned.
uint32_t ExpPerLevel(const puser::Equipment& equipment) { return equipment.exp() - CumulativeRequiredExp(equipment); }

uint32_t CumulativeRequiredExp(uint32_t category, uint32_t rarity, uint32_t level) {
  // Passed as the limit break so that no level is held back; the level alone bounds the sum.
  constexpr uint32_t kEveryLimitBreak = std::numeric_limits<uint32_t>::max();
  uint32_t total = 0;
  for (const auto* row : LevelTable::FindAllBy(category, rarity, kEveryLimitBreak)) {
    if (row->lv() <= level) total += row->required_exp();
  }
  return total;
}

uint32_t CumulativeRequiredExp(const puser::Equipment& equipment) {
  return CumulativeRequiredExp(GroupCategory(equipment), equipment.rarity(), equipment.level());
}

// Simulates adding experience by paying for levels in ascending order. With steps of 0, 100 and
// 200 for levels 1 to 3, a piece at 120 that gains 150 has 270: after level 2 it has 170 left,
// which does not pay for level 3, so it ends at level 2.
puser::Equipment CalcLevelExpectancy(const puser::Equipment& equipment, uint32_t addedExp) {
  puser::Equipment preview = Clone(equipment);
  preview.set_exp(equipment.exp() + addedExp);
  // Signed and wider than the stored total, so that an unpaid step shows up as a negative number.
  int64_t budget = preview.exp();
  for (const auto* row : OpenLevels(equipment)) {
    budget -= row->required_exp();
    // A remainder of exactly zero still reaches the level. Experience beyond the last open level
    // stays in the preview's total.
    if (budget < 0) break;
    preview.set_level(row->lv());
  }
  return preview;
}

uint32_t MaterialExp(const puser::Equipment& material) {
  const auto row = LevelTable::FindBy(GroupCategory(material), material.rarity(), material.level());
  // A material's worth depends on its category, rarity and level, not on experience gathered since
  // that level.
  return row ? row->enhance_exp() : 0;
}

uint32_t CalcEquipmentMaterialExp(std::span<const uint64_t> materialIds) {
  uint32_t total = 0;
  for (const uint64_t id : materialIds) {
    // Ids that match no owned piece add nothing, and an id given twice counts twice.
    if (const auto material = FindUserEquipment(id)) total += MaterialExp(*material);
  }
  return total;
}

// Items and materials cost the same per point of experience: a multiple of 3 with 100 from items
// and 50 from materials gives 450. The product is computed in float and its fraction is dropped.
uint32_t CostCoin(const puser::Equipment& equipment, uint32_t itemExp, std::span<const uint64_t> materialIds) {
  const auto multiple = static_cast<float>(LevelUpCostMultiple(GroupCategory(equipment)));
  const auto totalExp = static_cast<float>(itemExp + CalcEquipmentMaterialExp(materialIds));
  return engine::TruncateTo<uint32_t>(multiple * totalExp);
}

bool IsEnhancedMax(const puser::Equipment& equipment) {
  return equipment.enhancement() >= master::EnhancementRankMaster::FindMaxRank(GroupCategory(equipment));
}

uint32_t LimitExceededMax() { return master::MasterUtil::GetConstantValue<uint32_t>("equipment_limit_break_max"); }

// True when the piece can take another limit break now, not when it has used them all. It needs a
// rarity above Sr, fewer breaks than the maximum, and the level cap that applies with no breaks:
// if that cap is 60, a piece at level 60 still qualifies after its first break.
bool IsLimitExceeded(const puser::Equipment& equipment) {
  return equipment.rarity() > proto::Rarity::Sr && equipment.level() >= LevelMax(equipment, 0) &&
         equipment.limit_break() < LimitExceededMax();
}

uint32_t RarityMax(const puser::Equipment& equipment) {
  return master::EvolutionMaster::FindMaxRarity(GroupCategory(equipment));
}

// Decides whether a menu is open to this piece. Ranking up stops where limit breaks begin, at
// rarity Sr, so RankUp and LimitBreak are never both available. LevelUp needs a level below the
// cap and RankUp one equal to it, so those two exclude each other as well.
bool CanEnableSubmenu(const puser::Equipment& equipment, scene::BlacksmithSceneParameter::SubTitleType menu) {
  using Category = proto::EquipmentGroupCategory;
  using enum scene::BlacksmithSceneParameter::SubTitleType;
  const auto category = GroupCategory(equipment);
  const bool isUnit = category == Category::Weapon || category == Category::Armor;
  const bool canRankUp = equipment.rarity() <= proto::Rarity::Sr;
  // A lambda, so the level table is searched only for the menus that depend on the cap.
  const auto isAtCap = [&] { return equipment.level() == LevelMax(equipment); };

  switch (menu) {
    case None:
    case LREvolution:
      return false;
    case LevelUp:
      return equipment.level() < LevelMax(equipment);
    case RankUp:
      return canRankUp && isAtCap();
    case Enhancement:
      return !IsEnhancedMax(equipment);
    case LimitBreak:
      return IsLimitExceeded(equipment);
    case OptionChange:
      return HasParamOption(equipment);
    case SkillLvUp:
      return category == Category::Weapon && HasWeaponSkill(equipment);
    case UnitSynthetic:
      return canRankUp && isUnit && isAtCap();
    case EquipmentSynthetic:
      return canRankUp && IsAccessoryCategory(category) && isAtCap();
    case RuneAttach:
    case RuneRarityUp:
      return true;
    case UpgradeAwakening:
      return isUnit && MasterOf(equipment).equipment_awakening_id() != 0;
    case BatchRankUp:
      // Unlike RankUp, the batch menu does not require the piece to be at its level cap.
      return canRankUp;
    default:
      throw engine::ArgumentOutOfRange("menu");
  }
}

// The copy drops both correction rates, so previews built on it, such as CalcLevelExpectancy, do
// not carry them over.
puser::Equipment Clone(const puser::Equipment& equipment) {
  puser::Equipment copy = equipment;
  copy.clear_enhancement_correction_rate();
  copy.clear_stylish_correction_rate();
  return copy;
}

puser::Rune Clone(const puser::Rune& rune) {
  puser::Rune copy = rune;
  // Without its id the copy no longer identifies the rune it was made from.
  copy.clear_id();
  return copy;
}

}  // namespace items
