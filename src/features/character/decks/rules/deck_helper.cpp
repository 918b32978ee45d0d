/*
 * Converts between a deck's overall index and its place in a group, and holds a few helpers for
 * deck names, voices and skins. Groups, decks and places in a group all count from 1, and the
 * conversions depend on that. The group size is read from DeckConstants at each call, so the
 * methods agree with one another.
 */
#include "features/character/decks/rules/deck_helper.h"

#include "app/numeric.h"
#include "app/stored_data/job_deck_queries.h"
#include "audio/voice_helper.h"
#include "features/character/decks/rules/deck_validators.h"

namespace character {

uint32_t DeckHelper::GetGroupIndex(uint32_t deckIdx) {
  const uint32_t size = DeckConstants::MaxDeckEachGroup();
  // Rounds up. With eight decks to a group, deck 8 gives 15 / 8 = 1 and deck 9 gives 16 / 8 = 2.
  return (deckIdx + size - 1) / size;
}

uint32_t DeckHelper::GetDeckIndexInGroup(uint32_t deckIdx) {
  const uint32_t size = DeckConstants::MaxDeckEachGroup();
  // Adding size - 1 shifts to counting from 0 without going below zero. With a size of 8, deck 8
  // gives 15 % 8 + 1 = 8 and deck 9 gives 16 % 8 + 1 = 1.
  return (deckIdx + size - 1) % size + 1;
}

uint32_t DeckHelper::GetDeckIndex(uint32_t groupIdx, uint32_t deckIdxInGroup) {
  // The inverse of the two methods above: place 1 in group 2 is 1 + 1 * 8 = 9. The group must be
  // at least 1, as the subtraction is unsigned.
  return deckIdxInGroup + (groupIdx - 1) * DeckConstants::MaxDeckEachGroup();
}

std::pair<uint32_t, uint32_t> DeckHelper::GetDeckIdxRangeInGroup(uint32_t groupIdx) {
  return {GetDeckIndex(groupIdx, 1), GetDeckIndex(groupIdx, DeckConstants::MaxDeckEachGroup())};
}

uint32_t DeckHelper::GetNeighbour(uint32_t deckIdx, int step) {
  // The range is that of the deck's own group, so for deck 9 it is 9 to 16.
  const auto [first, last] = GetDeckIdxRangeInGroup(GetGroupIndex(deckIdx));
  return app::Numeric::Repeat(deckIdx + step, first, last);
}

std::string DeckHelper::GetDeckName(const puser::JobDeck& deck) {
  return app::GetDeckName(deck, GetDeckIndexInGroup(deck.idx()));
}

void DeckHelper::PlayVoice(const pmaster::Equipment& equipment) {
  constexpr uint32_t kJoinsDeck = 21;
  audio::VoiceHelper::VoiceStop();
  audio::VoiceHelper::PlayCharacter(equipment, audio::VoiceCategory::OutGame, kJoinsDeck);
}

void DeckHelper::RemoveUnequippedSkins(const items::LightweightEquipment& front, SkinDeckLine& skins) {
  // Without a front piece there is nothing to dress, so all skins go. Otherwise only those that
  // don't fit the new front are removed.
  if (!front.HasValue()) return skins.RemoveAll();
  for (const SkinPosition position : figures::StylishFlag::Positions) {
    const auto skin = skins.GetEquipment(position);
    if (skin->HasValue() && !SkinValidator::Fits(front, *skin)) skins.Remove(position);
  }
}

}  // namespace character
