// Kinds of weapons, as the numbers of assets and skills know them.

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

  // As a row's `weapon_type` tells it. A number that this client doesn't know becomes a sword.
  static Type FromNumber(uint32_t number);
  // By the digits that tell it: the third and fourth of a weapon's id, those of the thousands in an artifact's. None
  // for what is no weapon.
  static Type GetWeaponTypeFromWeaponID(uint32_t weaponId);
  static Type GetWeaponTypeFromArtifactID(int32_t artifactId);
  // Of the first that is a weapon.
  static Type GetWeaponTypeFromArtifactIDs(std::span<const int32_t> artifactIds);
};

}  // namespace app
