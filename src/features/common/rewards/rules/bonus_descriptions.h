// Descriptions of equipment and rune rewards, composed from their master rows.

#pragma once

#include <cstdint>
#include <string>

namespace pmaster {
class Equipment;
class Rune;
}  // namespace pmaster

namespace common {

// Describes equipment: its category, the monsters it is strong against, and its event.
std::string DescribeEquipment(const pmaster::Equipment& equipment, uint32_t rarity);

// Describes a rune: its stats at level 1, or the purpose of a material rune.
std::string DescribeRune(const pmaster::Rune& rune);

}  // namespace common
