// Which main positions are open. Fronts and rears always are; accessories open with the sum of all job levels.

#pragma once

#include <string>

#include "features/character/decks/rules/deck_constants.h"

namespace character {

struct MainDeckLockLine {
  uint32_t GetUnlockLevel(proto::EquipmentGroupCategory::Enum category) const;  // 0: always open
  bool IsUnlocked(proto::EquipmentGroupCategory::Enum category) const {
    return totalJobLevel >= GetUnlockLevel(category);
  }
  // Whether it opened after the player had `lastLevel`.
  bool IsNew(proto::EquipmentGroupCategory::Enum category, uint32_t lastLevel) const {
    return IsUnlocked(category) && GetUnlockLevel(category) > lastLevel;
  }

  uint32_t totalJobLevel = 0, accessory1Level = 0, accessory2Level = 0;
};

class MainDeckLock {
 public:
  static MainDeckLock Create(uint32_t totalJobLevel);
  static std::string GetUnlockText(uint32_t level);  // empty for 0

  const MainDeckLockLine& GetLine(int index) const;
  // Whether the line may change places with the next one: only lines without a locked position can.
  bool CanSwap(int index) const;

 private:
  std::array<MainDeckLockLine, DeckConstants::Lines> lines;
};

}  // namespace character
