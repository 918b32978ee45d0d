/*
 * Extracts a two-digit weapon type from an id and accepts it only within the range from Sword to
 * Bow.
 */
#include "app/asset_names/weapon_type.h"

#include <string>

#include "schema/enumeration.h"

namespace app {
namespace {

Weapon::Type Valid(int number) {
  // Zero is outside the range, so an id never yields Default.
  return Weapon::Sword <= number && number <= Weapon::Bow ? static_cast<Weapon::Type>(number) : Weapon::None;
}

}  // namespace

// `Known` works for enumerators up to 255.
Weapon::Type Weapon::FromNumber(uint32_t number) {
  if (number == SowrdEx1 || number == AxeEx1) return static_cast<Type>(number);
  return schema::Known(number, Sword);
}

Weapon::Type Weapon::GetWeaponTypeFromWeaponID(uint32_t weaponId) {
  const auto digits = std::to_string(weaponId);
  // The length check ensures that both digits exist: 1203001 gives "03", a LargeSword.
  return digits.size() < 4 ? None : Valid(std::stoi(digits.substr(2, 2)));
}

// 512034 / 1000 is 512, and its last two digits give 12, a Bow.
Weapon::Type Weapon::GetWeaponTypeFromArtifactID(int32_t artifactId) { return Valid(artifactId / 1000 % 100); }

Weapon::Type Weapon::GetWeaponTypeFromArtifactIDs(std::span<const int32_t> artifactIds) {
  for (const int32_t id : artifactIds)
    if (const Type type = GetWeaponTypeFromArtifactID(id); type != None) return type;
  return None;
}

}  // namespace app
