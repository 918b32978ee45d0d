// Texts and look-ups around a rune's master row.

#pragma once

#include <string>

#include "master/master_data.h"

namespace pmaster {
class Equipment;
class Rune;
}  // namespace pmaster

namespace items {

struct RuneExtensions {
  static std::string GetText(uint32_t textId);  // empty for 0
  static std::string GetName(const pmaster::Rune& rune);
  static std::string GetLabelText(const pmaster::Rune& rune);
  // Describes the use of a material rune. Throws InvalidOperation for other runes.
  static std::string GetMaterialText(const pmaster::Rune& rune);

  static bool IsEventRune(const pmaster::Rune& rune);
  // A character's own rune fits only the extra slot of that character's equipment.
  static bool IsValidatedEquippedExRune(const pmaster::Rune& rune, const pmaster::Equipment& equipment);

  // The same rune at each of its rarities.
  static master::List<pmaster::Rune> GetRunesByGroup(uint32_t groupId);
};

}  // namespace items
