// Numbering and other small rules that the deck editors and screens share. A job's decks are numbered from 1 across
// all of its groups; groups, and the decks within one, are numbered from 1 too.

#pragma once

#include <string>
#include <utility>

#include "features/character/decks/rules/skin_deck.h"

namespace character {

struct DeckHelper {
  static uint32_t GetGroupIndex(uint32_t deckIdx);
  static uint32_t GetDeckIndexInGroup(uint32_t deckIdx);
  static uint32_t GetDeckIndex(uint32_t groupIdx, uint32_t deckIdxInGroup);
  static std::pair<uint32_t, uint32_t> GetDeckIdxRangeInGroup(uint32_t groupIdx);  // first and last
  // The deck before (-1) or after (+1) it. The last deck of a group is followed by its first.
  static uint32_t GetNeighbour(uint32_t deckIdx, int step);

  // Returns the deck's label, or its place in its group.
  static std::string GetDeckName(const puser::JobDeck& deck);

  // Plays the line that a character says on joining the deck.
  static void PlayVoice(const pmaster::Equipment& equipment);
  // Takes off the skins that don't fit the front; all of them when the front is the empty piece.
  static void RemoveUnequippedSkins(const items::LightweightEquipment& front, SkinDeckLine& skins);
};

}  // namespace character
