/*
 * Picks pieces greedily: each category is sorted best first, and each piece goes to the next open
 * position that will take it. The main deck is rebuilt with the lock and the same-member rule in
 * force, and the skins are then sorted out by comparing the fronts before and after. The sub deck
 * is built separately from what the main deck leaves over.
 */
#include "features/character/decks/rules/editors/recommend_deck_editor.h"

#include "app/stored_data/job_deck_queries.h"
#include "features/character/decks/rules/deck_helper.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/deck_validators.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/equipment/rules/sort_choice.h"
#include "pmaster/equipment.pb.h"

namespace character {
namespace {

void MoveSkinsWithFronts(const MainDeck& before, EditedDeck& deck) {
  std::array<uint64_t, DeckConstants::Lines> wearers;
  for (int line = 0; line < DeckConstants::Lines; ++line) wearers[line] = before.GetLine(line).Front()->Id();

  for (int line = 0; line < DeckConstants::Lines; ++line) {
    const uint64_t front = deck.main.GetLine(line).Front()->Id();
    const auto wearer = std::ranges::find(wearers, front);
    // A front that is new to the deck has no skins to fetch. It keeps what is in its line, as far
    // as the last loop finds that it fits.
    if (front == 0 || wearer == wearers.end()) continue;
    deck.skins.SwapLine(line, static_cast<int>(wearer - wearers.begin()));
    std::swap(wearers[line], *wearer);
  }
  for (int line = 0; line < DeckConstants::Lines; ++line)
    DeckHelper::RemoveUnequippedSkins(*deck.main.GetLine(line).Front(), deck.skins.GetLine(line));
}

}  // namespace

void RecommendDeckEditor::RecommendMain(EditedDeck& deck, const MainDeckLock& lock, const RecommendData& data) const {
  // The old lines are kept for the skins. The new deck needs the same source, since ToRecord
  // starts from it.
  const MainDeck before = std::exchange(deck.main, MainDeck(deck.main.Source(), MainDeck::AllLines()));
  for (const auto category : DeckConstants::EquipmentCategories) {
    int line = 0;
    for (const auto& candidate : BestFirst(category, data)) {
      while (line < DeckConstants::Lines && !lock.GetLine(line).IsUnlocked(category)) ++line;
      if (line == DeckConstants::Lines) break;
      if (!MainDeckValidator::ValidateSameMember(deck.main, line, *candidate)) continue;
      deck.sub.Remove(*candidate);
      deck.main.GetLine(line++).Equip(candidate);
    }
  }
  MoveSkinsWithFronts(before, deck);
}

SubDeck RecommendDeckEditor::RecommendSub(const puser::JobDeck& source, const SubDeckSlot& slots) const {
  SubDeck deck;
  for (const auto category : DeckConstants::EquipmentCategories) {
    auto candidates = BestFirst(category, {});
    std::erase_if(candidates, [&source](const auto& piece) { return app::IsEquipedMain(source, piece->Id()); });
    auto next = candidates.begin();
    // Slots are the outer loop so that strong pieces spread over the lines; the other way round,
    // the first line would take the best ones for all its slots.
    for (int slot = 0; slot < DeckConstants::SubSlotNum; ++slot) {
      for (int line = 0; line < DeckConstants::Lines && next != candidates.end(); ++line) {
        if (slots.GetSlotLine(line).IsUnlocked(category, slot)) deck.GetLine(line).Equip(slot, *next++);
      }
    }
  }
  return deck;
}

items::EquipmentList RecommendDeckEditor::BestFirst(DeckCategory category, const RecommendData& data) const {
  auto pieces = owned.GetEquipments(category);
  // Three keys for each piece, added in the order of their weight. A preferred piece of power 10
  // comes before another of power 90, and the id settles ties so that the result is the same each
  // time.
  items::SortKeys keys(pieces.size(), 3);
  for (const auto& piece : pieces) {
    const bool isPreferred =
        data.race != proto::Race::None && piece->Master().special_effect_race() == static_cast<uint32_t>(data.race);
    keys.Add(isPreferred, items::SortOrder::Descending);
    keys.Add(piece->Power(), items::SortOrder::Descending);
    keys.Add(piece->Id(), items::SortOrder::Ascending);
  }
  return keys.Sorted(std::move(pieces));
}

}  // namespace character
