/*
 * Decodes the two-digit code within an id into a kind of part: low codes are weapons, and above
 * them the two lowest bits select the kind within a group.
 */
#include "figures/avatars/equipment_type.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/parse_number.h"

namespace figures {

EquipmentType ToEquipmentType(std::string_view id) {
  const std::string text(id), digits = id.size() >= 4 ? text.substr(2, 2) : "";
  const auto parsed = engine::ParseNumber<unsigned>(digits);
  if (!parsed) throw engine::ArgumentError("Invalid equipment code: id=" + text + " equipmentCode=" + digits, "id");
  const unsigned code = *parsed;

  constexpr unsigned kFirstArmour = 13, kHeadBits = 28, kLastArmour = 64;
  const unsigned slot = code & 3;
  if (code < kFirstArmour) return EquipmentType::Weapon;
  // True for 28 to 31, 60 to 63 and 92 to 95. It has to precede the next check, which would refuse
  // 92.
  if ((code & kHeadBits) == kHeadBits) return slot == 0 ? EquipmentType::Head : EquipmentType::Hair;
  if (code > kLastArmour) {
    if (slot == 3) return EquipmentType::Device;
    throw engine::ArgumentError(engine::Format("Invalid equipment code {0} ({1} {2})", text, code, slot), "id");
  }
  if (slot == 0) throw engine::ArgumentError(engine::Format("Invalid equipment code {0} ({1})", text, code), "id");
  constexpr EquipmentType kArmour[] = {EquipmentType::Helmet, EquipmentType::UpperBody, EquipmentType::LowerBody};
  // 13, 14 and 15 have the slots 1, 2 and 3: helmet, upper body and lower body.
  return kArmour[slot - 1];
}

}  // namespace figures
