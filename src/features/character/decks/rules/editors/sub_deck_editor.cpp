/*
 * Turns each action of the sub deck screen into a DeckEdit. Edit may pull a piece out of the main
 * deck, so it works on all parts and obeys the main deck's rules as well. The other actions touch
 * sub slots only: they build a new SubDeck and lay it over a copy of the current record. Swapping
 * also has to respect slots that are open in one line and locked in the other.
 */
#include "features/character/decks/rules/editors/sub_deck_editor.h"

#include "app/stored_data/job_deck_queries.h"
#include "engine/errors.h"
#include "features/character/decks/rules/deck_helper.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/deck_validators.h"
#include "features/character/decks/rules/editors/recommend_deck_editor.h"

namespace character {
namespace {

// `equipment` leaves its main position in that line and `replacement`, which may be the empty piece, takes it.
std::optional<app::LocalizedFormatString> ReplaceInMainDeck(EditedDeck& deck, int index,
                                                            const items::LightweightEquipment& equipment,
                                                            const items::EquipmentPtr& replacement) {
  // A real piece that enters the main deck must pass the same-member rule, while an empty one must
  // not take away the last front.
  if (replacement->HasValue()) {
    if (auto refusal = MakeRoomForMember(deck.main, index, *replacement)) return refusal;
  } else if (!MainDeckValidator::ValidateRemoval(deck.main, equipment)) {
    return app::Term("Deck/AlertCantRemove");
  }
  deck.main.GetLine(index).Set(equipment.Category(), replacement);
  // The line has a new front or none, so skins that don't fit it come off.
  if (equipment.Category() == proto::EquipmentGroupCategory::Weapon)
    DeckHelper::RemoveUnequippedSkins(*replacement, deck.skins.GetLine(index));
  return std::nullopt;
}

// Returns how many pieces found no open slot.
int SwapSubLines(SubDeck& deck, int index, const SubDeckSlot& slots) {
  std::swap(deck.GetLine(index), deck.GetLine(index + 1));
  int dropped = 0;
  ForEachSubSlot([&](int line, DeckCategory category, int slot) {
    const bool wasMoved = line == index || line == index + 1;
    if (!wasMoved || slots.GetSlotLine(line).IsUnlocked(category, slot)) return;
    // Empty slots are cleared too but don't count as a loss.
    dropped += deck.GetLine(line).GetEquipment(category, slot)->Id() != 0;
    deck.GetLine(line).Remove(category, slot);
  });
  return dropped;
}

DeckEdit WithSubDeck(const puser::JobDeck& current, const SubDeck& sub) {
  auto record = current;
  return DeckEdit::Change(current, sub.FillProto(record));
}

}  // namespace

DeckEdit SubDeckEditor::Edit(int lineIndex, int slotIndex, const items::EquipmentPtr& equipment) const {
  if (!equipment->HasValue()) throw engine::ArgumentError("New equipment is empty.", "equipment");
  auto deck = decks.CreateEditedDeck();
  const auto old = deck.sub.GetLine(lineIndex).GetEquipment(equipment->Category(), slotIndex);

  // Choosing the piece that is already in this slot takes it out.
  if (old->Id() == equipment->Id()) {
    deck.sub.GetLine(lineIndex).Remove(equipment->Category(), slotIndex);
    return DeckEdit::Change(*deck.main.Source(), deck.ToRecord());
  }

  // When the piece comes from another sub slot, the old one takes that slot and the main deck
  // isn't touched.
  const bool wasInSubDeck = deck.sub.Replace(*equipment, old);
  if (const auto mainIndex = deck.main.GetIndex(*equipment); mainIndex && !wasInSubDeck) {
    if (const auto refusal = ReplaceInMainDeck(deck, *mainIndex, *equipment, old)) return DeckEdit::Refuse(*refusal);
  }
  deck.sub.GetLine(lineIndex).Equip(slotIndex, equipment);
  return {.record = std::make_shared<puser::JobDeck>(deck.ToRecord()), .placed = equipment};
}

DeckEdit SubDeckEditor::Recommend() const {
  const DeckRecord current = decks.CurrentDeck();
  const SubDeck sub = RecommendDeckEditor(decks.Owned()).RecommendSub(*current, decks.CreateSubDeckSlot());
  // An equal sub deck leaves nothing to send, so the player is told that it is already the
  // recommended one.
  return WithSubDeck(*current, sub).OrRefuse("CharacterTop/AlreadyRecommended");
}

DeckEdit SubDeckEditor::Swap(int index) const {
  if (!CanSwap()) return DeckEdit::Refuse(app::Term("Deck/AlertSubDeckSwapUnlock"));
  auto sub = decks.CreateSubDeck(*decks.CurrentDeck());
  // Pieces that land in locked slots are dropped here without a word; IsSwapDeckFull tells
  // beforehand whether that will happen.
  SwapSubLines(sub, index, decks.CreateSubDeckSlot());
  return WithSubDeck(*decks.CurrentDeck(), sub).OrRefuse("Deck/NothingToSwap");
}

bool SubDeckEditor::CanSwap() const {
  const auto mainLock = decks.CreateMainDeckLock();
  // Both main line swaps must be open as well as the sub deck's own, whichever lines are to be
  // exchanged.
  return mainLock.CanSwap(0) && mainLock.CanSwap(1) && decks.CreateSubDeckSlot().CanSwap();
}

bool SubDeckEditor::IsSwapDeckFull(int index) const {
  auto sub = decks.CreateSubDeck(*decks.CurrentDeck());
  // A trial on a local copy, which is then thrown away.
  return SwapSubLines(sub, index, decks.CreateSubDeckSlot()) > 0;
}

DeckEdit SubDeckEditor::Reset() const {
  // A default SubDeck has no pieces, so laying it over the record empties the sub slots and leaves
  // the rest.
  return WithSubDeck(*decks.CurrentDeck(), SubDeck()).OrRefuse("Deck/NothingToRemove");
}

}  // namespace character
