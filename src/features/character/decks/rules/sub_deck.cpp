/*
 * Holds the sub slots of three lines as pieces, finds and replaces them by id, and copies them
 * from and to the deck record. Reading and writing both go through ForEachSubSlot, so they cover
 * the same slots. Lines start out filled with the empty piece, which lets the searches read an id
 * from each slot without a null check.
 */
#include "features/character/decks/rules/sub_deck.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/items/equipment/rules/equipment_category.h"

namespace character {
namespace {

// With 21 slots, 0 to 20 pass and 21 throws.
int CheckSlotIndex(int index) {
  if (index >= 0 && index < DeckConstants::SubSlotNum) return index;
  throw engine::ArgumentOutOfRange(engine::Format("Slot index out of range {0}/{1}.", index, DeckConstants::SubSlotNum),
                                   "slotIndex");
}

}  // namespace

const items::EquipmentPtr& SubDeckLine::GetEquipment(DeckCategory category, int slotIndex) const {
  return GetEquipments(category)[CheckSlotIndex(slotIndex)];
}

std::optional<int> SubDeckLine::GetSlotIndex(const items::LightweightEquipment& equipment) const {
  // Id 0 has to stop here, or it could match an empty slot and pass for a placed piece.
  if (equipment.Id() == 0 || items::IsStylishEquipment(equipment.Category())) return std::nullopt;
  const Slots& candidates = GetEquipments(equipment.Category());
  // Compares ids, not pointers, so another object for the same piece is found too.
  const auto found = std::ranges::find(candidates, equipment.Id(), [](const auto& piece) { return piece->Id(); });
  if (found == candidates.end()) return std::nullopt;
  return static_cast<int>(found - candidates.begin());
}

void SubDeckLine::Set(DeckCategory category, int slotIndex, items::EquipmentPtr equipment) {
  slots[DeckConstants::IndexOf(category)][CheckSlotIndex(slotIndex)] = std::move(equipment);
}

void SubDeckLine::RemoveAll() {
  for (Slots& category : slots) category.fill(items::LightweightEquipment::Empty());
}

SubDeck::SubDeck(const puser::JobDeck& record, const FindEquipment& find) {
  ForEachSubSlot([&](int line, DeckCategory category, int slot) {
    lines[line].Set(category, slot, find(DeckField::Sub(line, category, slot).Get(record)));
  });
}

std::optional<SubDeck::SwapIndex> SubDeck::GetSwapIndex(const items::LightweightEquipment& equipment) const {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    if (const auto slot = lines[line].GetSlotIndex(equipment)) return SwapIndex{line, *slot};
  }
  return std::nullopt;
}

bool SubDeck::Replace(const items::LightweightEquipment& equipment, items::EquipmentPtr replacement) {
  const auto place = GetSwapIndex(equipment);
  // The slot is chosen by the category of the old piece, and the replacement's category isn't
  // checked. Pass a piece of the same category or the empty one.
  if (place) lines[place->lineIndex].Set(equipment.Category(), place->slotIndex, std::move(replacement));
  return place.has_value();
}

puser::JobDeck& SubDeck::FillProto(puser::JobDeck& record) const {
  ForEachSubSlot([&](int line, DeckCategory category, int slot) {
    DeckField::Sub(line, category, slot).Set(record, lines[line].GetEquipment(category, slot)->Id());
  });
  return record;
}

// Goes through lines, then categories, then slots: 3 x 4 x 21 = 252 calls.
void ForEachSubSlot(const std::function<void(int, DeckCategory, int)>& visit) {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const auto category : DeckConstants::EquipmentCategories) {
      for (int slot = 0; slot < DeckConstants::SubSlotNum; ++slot) visit(line, category, slot);
    }
  }
}

}  // namespace character
