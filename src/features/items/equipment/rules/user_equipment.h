// Look-ups around the player's record of a piece of equipment.

#pragma once

#include <string>

#include "app/stored_data/stored_table.h"
#include "engine/values/color.h"
#include "master/master_data.h"
#include "proto/enum_item.pb.h"

namespace pmaster {
class Equipment;
}  // namespace pmaster
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

// Empty for id 0 and for what the player doesn't own.
engine::CheckedShared<const puser::Equipment> FindUserEquipment(uint64_t id);

// Throws KeyNotFound when the master data lacks the row.
const pmaster::Equipment& MasterOf(const puser::Equipment& equipment);
std::string EquipmentName(const puser::Equipment& equipment);
// None when the master data lacks the row.
proto::EquipmentGroupCategory::Enum GroupCategory(const puser::Equipment& equipment);

uint32_t FightPoint(const puser::Equipment& equipment);  // its power, with the player's runes

// Opaque black when `bg_rgb` is no colour.
engine::Color ParseBgColor(const pmaster::Equipment& equipment);

}  // namespace items
