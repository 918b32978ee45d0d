// The decks of the current job, read from the stored data at each call.

#pragma once

#include "engine/rx/observable.h"
#include "features/character/decks/rules/main_deck.h"
#include "features/character/decks/rules/main_deck_lock.h"
#include "features/character/decks/rules/skin_deck.h"
#include "features/character/decks/rules/sub_deck.h"
#include "features/character/decks/rules/sub_deck_slot.h"

namespace app {
class StoredContext;
}  // namespace app
namespace puser {
class JobDeckGroup;
}  // namespace puser

namespace character {

// All of a deck's equipment, for edits that touch several parts of it.
struct EditedDeck {
  puser::JobDeck ToRecord() const;  // a copy of the main deck's source with these positions

  MainDeck main;
  SubDeck sub;
  SkinDeck skins;
};

class DeckRepository {
 public:
  DeckRepository(const app::StoredContext& stored, const items::LightweightEquipmentRepository& owned)
      : stored(stored), owned(owned) {}

  const items::LightweightEquipmentRepository& Owned() const { return owned; }
  FindEquipment Finder() const;

  // A blank first deck while the job has none.
  DeckRecord CurrentDeck() const;
  DeckRecord FindDeck(uint32_t index) const;  // null when the player never used it
  // To edit and send; blank when it isn't stored.
  puser::JobDeck CopyCurrentJobDeckAt(uint32_t index) const;
  std::shared_ptr<const puser::JobDeckGroup> Group(uint32_t groupIdx) const;

  MainDeck CreateMainDeck(DeckRecord record) const { return {std::move(record), Finder()}; }
  SubDeck CreateSubDeck(const puser::JobDeck& record) const { return {record, Finder()}; }
  SkinDeck CreateSkinDeck(const puser::JobDeck& record) const { return {record, Finder()}; }
  EditedDeck CreateEditedDeck() const;  // of the current deck
  MainDeckLock CreateMainDeckLock() const;
  SubDeckSlot CreateSubDeckSlot() const;

  // The current deck: now, and whenever it is edited or another one takes its place.
  rx::Observable<DeckRecord> ObserveJobDeckChanged() const;
  // The same, and when an owned piece changes: for views whose icons show locks and levels.
  rx::Observable<rx::Unit> ObserveDeckOrPiecesChanged() const;
  // Now, and whenever a group is renamed.
  rx::Observable<rx::Unit> ObserveJobGroupChanged() const;

 private:
  const app::StoredContext& stored;
  const items::LightweightEquipmentRepository& owned;
};

}  // namespace character
