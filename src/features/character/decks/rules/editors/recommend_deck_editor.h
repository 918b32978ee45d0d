// Fills a deck with the strongest pieces that the player owns. Each category is sorted once and walked once.

#pragma once

#include "features/character/decks/rules/sub_deck.h"
#include "proto/enum_battle.pb.h"

namespace items {
class LightweightEquipmentRepository;
}  // namespace items

namespace character {

class MainDeckLock;
class SubDeckSlot;
struct EditedDeck;

struct RecommendData {
  proto::Race::Enum race = proto::Race::None;  // pieces of this race come first, however weak
};

class RecommendDeckEditor {
 public:
  explicit RecommendDeckEditor(const items::LightweightEquipmentRepository& owned) : owned(owned) {}

  // Replaces the main positions. Chosen pieces leave their sub slots, and skins follow their fronts.
  void RecommendMain(EditedDeck& deck, const MainDeckLock& lock, const RecommendData& data) const;
  // Uses pieces that aren't in the main deck. Fills the first open slot of each line, then the second.
  SubDeck RecommendSub(const puser::JobDeck& source, const SubDeckSlot& slots) const;

 private:
  items::EquipmentList BestFirst(DeckCategory category, const RecommendData& data) const;

  const items::LightweightEquipmentRepository& owned;
};

}  // namespace character
