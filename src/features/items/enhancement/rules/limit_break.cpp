/*
 * Sets the price of a limit break and decides what may pay it. The required count and the coins
 * come from master constants, the count depending on the limit break to be reached. The two
 * overloads of IsLimitBreakMaterial judge pieces by identity and rarity, and items by type and
 * suitability.
 */
#include "features/items/enhancement/rules/limit_break.h"

#include "features/items/equipment/rules/equipment_materials.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/master_util.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_item.pb.h"
#include "puser/equipment.pb.h"

namespace items {

uint32_t LimitBreakRequiredCount(const puser::Equipment& base) {
  // The key names the limit break to be reached: a piece at 2 reads the constant ending in 3.
  return master::MasterUtil::GetConstantValue<uint32_t>("equipment_limit_break_required_" +
                                                        std::to_string(base.limit_break() + 1));
}

uint32_t LimitBreakCost() { return master::MasterUtil::GetConstantValue<uint32_t>("equipment_limit_break_cost"); }

bool IsLimitBreakMaterial(const puser::Equipment& material, const puser::Equipment& base) {
  // The first test keeps the base from being its own material. The rarity must be above Sr, so Sr
  // copies don't count.
  return material.id() != base.id() && material.equipment_id() == base.equipment_id() &&
         material.rarity() > proto::Rarity::Sr;
}

bool IsLimitBreakMaterial(const pmaster::Item& item, const puser::Equipment& base) {
  // Event items pass only for an event base, and either type must still suit the piece.
  const bool isOfKind = item.type() == proto::ItemCategory::EquipmentLimitBreakMaterial ||
                        (item.type() == proto::ItemCategory::EquipmentLimitBreakMaterialEvent && TakesEventItems(base));
  return isOfKind && CanUseMaterial(item, base);
}

bool TakesEventItems(const puser::Equipment& base) { return MasterOf(base).type() == proto::EquipmentType::Event; }

}  // namespace items
