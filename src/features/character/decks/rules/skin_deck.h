// The skins that the lines of a deck wear over their fronts: five positions each, and which of them are shown.

#pragma once

#include "features/character/decks/rules/deck_constants.h"
#include "features/character/decks/rules/deck_fields.h"

namespace character {

// An empty position holds LightweightEquipment::Empty(). Putting a piece on shows it, taking it off hides the position.
class SkinDeckLine {
 public:
  using Positions = std::array<items::EquipmentPtr, figures::StylishFlag::Positions.size()>;

  SkinDeckLine() { positions.fill(items::LightweightEquipment::Empty()); }
  SkinDeckLine(Positions positions, uint32_t flag) : positions(std::move(positions)), flag(flag) {}

  const items::EquipmentPtr& GetEquipment(SkinPosition position) const;
  uint32_t Flag() const { return flag; }  // the bits of a StylishFlag
  bool IsShown(SkinPosition position) const { return figures::StylishFlag::HasFlag(flag, position); }

  void Equip(const items::EquipmentPtr& equipment);  // at the position of its category
  void Equip(SkinPosition position, items::EquipmentPtr equipment);
  void Remove(SkinPosition position);
  void RemoveAll();
  void FlipFlag(SkinPosition position) { flag ^= figures::StylishFlag::ToBitFlag(position); }

 private:
  Positions positions;
  uint32_t flag = 0;
};

class SkinDeck {
 public:
  using AllLines = std::array<SkinDeckLine, DeckConstants::Lines>;

  explicit SkinDeck(AllLines lines) : lines(std::move(lines)) {}
  SkinDeck(const puser::JobDeck& record, const FindEquipment& find);

  SkinDeckLine& GetLine(int index) { return lines[CheckLineIndex(index)]; }
  const SkinDeckLine& GetLine(int index) const { return lines[CheckLineIndex(index)]; }
  void SwapLine(int index1, int index2) { std::swap(GetLine(index1), GetLine(index2)); }

  // Writes the skins and their flags, and leaves the other fields alone.
  puser::JobDeck& FillProto(puser::JobDeck& record) const;

 private:
  AllLines lines;
};

// The skins of the three favourites on the player's profile.
using FavoriteSkinDeck = SkinDeck;

}  // namespace character
