// The sub slots of a deck, for editing: each line has 21 for each of the four categories. A share of their stats
// counts for the line.

#pragma once

#include <optional>

#include "features/character/decks/rules/deck_constants.h"
#include "features/character/decks/rules/deck_fields.h"

namespace character {

// An empty slot holds LightweightEquipment::Empty(). Stylish categories and slots out of range throw.
class SubDeckLine {
 public:
  using Slots = std::array<items::EquipmentPtr, DeckConstants::SubSlotNum>;

  SubDeckLine() { RemoveAll(); }

  const Slots& GetEquipments(DeckCategory category) const { return slots[DeckConstants::IndexOf(category)]; }
  const items::EquipmentPtr& GetEquipment(DeckCategory category, int slotIndex) const;
  std::optional<int> GetSlotIndex(const items::LightweightEquipment& equipment) const;

  void Set(DeckCategory category, int slotIndex, items::EquipmentPtr equipment);  // may be the empty piece
  void Equip(int slotIndex, const items::EquipmentPtr& equipment) { Set(equipment->Category(), slotIndex, equipment); }
  void Remove(DeckCategory category, int slotIndex) { Set(category, slotIndex, items::LightweightEquipment::Empty()); }
  void RemoveAll();

 private:
  std::array<Slots, DeckConstants::EquipmentCategories.size()> slots;
};

class SubDeck {
 public:
  struct SwapIndex {
    int lineIndex, slotIndex;
  };

  SubDeck() = default;  // all slots empty
  SubDeck(const puser::JobDeck& record, const FindEquipment& find);

  SubDeckLine& GetLine(int index) { return lines[CheckLineIndex(index)]; }
  const SubDeckLine& GetLine(int index) const { return lines[CheckLineIndex(index)]; }

  // The first slot that holds the piece.
  std::optional<SwapIndex> GetSwapIndex(const items::LightweightEquipment& equipment) const;
  // Puts `replacement`, which may be the empty piece, into that slot. False when no slot holds the piece.
  bool Replace(const items::LightweightEquipment& equipment, items::EquipmentPtr replacement);
  bool Remove(const items::LightweightEquipment& equipment) {
    return Replace(equipment, items::LightweightEquipment::Empty());
  }

  // Writes the sub slots and leaves the other fields alone.
  puser::JobDeck& FillProto(puser::JobDeck& record) const;

 private:
  std::array<SubDeckLine, DeckConstants::Lines> lines;
};

// Calls `visit(line, category, slot)` for every sub slot.
void ForEachSubSlot(const std::function<void(int, DeckCategory, int)>& visit);

}  // namespace character
