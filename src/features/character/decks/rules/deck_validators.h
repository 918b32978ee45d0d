// Rules for the slots of a deck. A member is the character whom a weapon or an armour shows.

#pragma once

#include "features/character/decks/rules/main_deck.h"
#include "features/character/decks/rules/skin_deck.h"

namespace character {

struct MainDeckValidator {
  // A deck keeps at least one front.
  static bool ValidateRemoval(const MainDeck& deck, const items::LightweightEquipment& equipment);
  // Whether no other front or rear shows the same member once the piece is in that line.
  static bool ValidateSameMember(const MainDeck& deck, int index, const items::LightweightEquipment& equipment);
  // With this master constant, only copies of the same master row count as the same member.
  static bool IsSameCharacterOpen();
};

struct SkinValidator {
  // The gender and the member that a skin is made for.
  static bool ValidateEquipment(const items::LightweightEquipment& front, const items::LightweightEquipment& target);
  // A stylish weapon or device must be of the front's weapon type.
  static bool ValidateWeapon(const items::LightweightEquipment& front, const items::LightweightEquipment& target);
  static bool Fits(const items::LightweightEquipment& front, const items::LightweightEquipment& target) {
    return ValidateEquipment(front, target) && ValidateWeapon(front, target);
  }
  // Whether no other line wears it.
  static bool ValidateOtherEquipped(const SkinDeck& deck, int lineIndex, const items::LightweightEquipment& target);
};

}  // namespace character
