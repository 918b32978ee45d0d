// Which items can be consumed to grow a piece of equipment.

#pragma once

#include <cstdint>

#include "proto/enum_battle.pb.h"

namespace pmaster {
class Item;
}  // namespace pmaster
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

// The experience of one unit; 0 for an item that is no level-up material.
uint32_t EquipmentExp(const pmaster::Item& item);

bool CanUseMaterial(const pmaster::Item& item, const puser::Equipment& equipment);

// Whether the piece has that resistance now or gains it by ranking up.
bool ContainsMonsterCategoryResist(const puser::Equipment& equipment, proto::MonsterCategory::Enum category);
bool ContainsRaceResist(const puser::Equipment& equipment, proto::Race::Enum race);

}  // namespace items
