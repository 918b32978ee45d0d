// Which sub slots are open. They open with the level of the deck's job, as its level table says.

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "features/character/decks/rules/deck_constants.h"

namespace character {

// The slots of one line at one job level. Slot indexes count from 0.
class SubDeckSlotLine {
 public:
  using Category = proto::EquipmentGroupCategory::Enum;

  // None for a slot that the job never gets; screens leave it out.
  std::optional<uint32_t> GetUnlockLevel(Category category, int slotIndex) const;
  bool IsUnlocked(Category category, int slotIndex) const;
  // Whether it opened after the job had `lastLevel`.
  bool IsNew(Category category, int slotIndex, uint32_t lastLevel) const;

 private:
  friend class SubDeckSlot;

  struct Unlock {
    uint32_t level, slotNum;  // `slotNum` slots are open from this level on
  };

  uint32_t jobLevel = 0;
  std::array<std::vector<Unlock>, DeckConstants::EquipmentCategories.size()> table;
};

class SubDeckSlot {
 public:
  SubDeckSlot(uint32_t jobId, uint32_t jobLevel);

  static std::string GetUnlockText(uint32_t level);  // empty for 0

  const SubDeckSlotLine& GetSlotLine(int index) const;
  // The sub deck as a whole opens with the first front slot of its first line.
  uint32_t GetUnlockLevel() const { return FirstFrontLevel(0); }
  bool IsUnlocked() const { return jobLevel >= GetUnlockLevel(); }
  // Lines may change places once the last one is open.
  bool CanSwap() const { return jobLevel >= FirstFrontLevel(DeckConstants::Lines - 1); }
  // Whether any slot opened after the job had `lastLevel`.
  bool HasUnread(uint32_t lastLevel) const;

 private:
  uint32_t FirstFrontLevel(int line) const;

  uint32_t jobLevel;
  std::array<SubDeckSlotLine, DeckConstants::Lines> lines;
};

}  // namespace character
