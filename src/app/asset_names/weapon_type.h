// The weapon types, with the numbers that asset ids and skills use.

#pragma once

#include <cstdint>
#include <span>

namespace app {

struct Weapon {
  enum Type : int32_t {
    None = -1,
    Default = 0,
    Sword = 1,
    Axe = 2,
    LargeSword = 3,
    Spear = 4,
    Kane = 5,
    Mace = 6,
    Rod = 7,
    Wand = 8,
    Book = 9,
    Harp = 10,
    TwinSword = 11,
    Bow = 12,
    SowrdEx1 = 1001,
    AxeEx1 = 2001,
  };

  // Converts the `weapon_type` of a record. An unknown number becomes a sword.
  static Type FromNumber(uint32_t number);
  // Reads the weapon type from the id: from the third and fourth digit of a weapon's id, or from an artifact id's
  // thousands. None for other items.
  static Type GetWeaponTypeFromWeaponID(uint32_t weaponId);
  static Type GetWeaponTypeFromArtifactID(int32_t artifactId);
  // The type of the first weapon among the artifacts.
  static Type GetWeaponTypeFromArtifactIDs(std::span<const int32_t> artifactIds);
};

}  // namespace app
