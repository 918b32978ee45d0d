// The kinds of parts that an avatar is made of.

#pragma once

#include <string_view>

namespace figures {

enum class EquipmentType { Unknown, Weapon, Face, UpperBody, LowerBody, Helmet, Head, Hair, Device };

// From the third and fourth digit of a part's model id or texture name. ArgumentError if they name no kind.
EquipmentType ToEquipmentType(std::string_view id);

}  // namespace figures
