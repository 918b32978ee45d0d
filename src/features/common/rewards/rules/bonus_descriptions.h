// Descriptions of equipment and rune rewards, composed from their master rows.

#pragma once

#include <cstdint>
#include <string>

namespace pmaster {
class Equipment;
class Rune;
}  // namespace pmaster

namespace common {

// Its category, what it is strong against, and the event in which it helps.
std::string DescribeEquipment(const pmaster::Equipment& equipment, uint32_t rarity);

// Its stats at level 1, or what a material rune is for.
std::string DescribeRune(const pmaster::Rune& rune);

}  // namespace common
