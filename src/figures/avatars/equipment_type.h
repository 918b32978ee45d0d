// The kinds of avatar parts.

#pragma once

#include <string_view>

namespace figures {

enum class EquipmentType { Unknown, Weapon, Face, UpperBody, LowerBody, Helmet, Head, Hair, Device };

// Reads the third and fourth digit of a part's model id or texture name. Throws ArgumentError for an unknown kind.
EquipmentType ToEquipmentType(std::string_view id);

}  // namespace figures
