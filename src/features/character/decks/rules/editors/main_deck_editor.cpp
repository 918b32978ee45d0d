/*
 * Turns each action of the main deck screen into a DeckEdit. An edit reads the current deck,
 * changes a local copy of its parts or record, and compares or packs the result, so an early
 * return with a refusal leaves no trace. Edits that move pieces go through EditedDeck, because
 * main, sub and skin positions must change together. Those that only copy or clear fields work on
 * the record itself.
 */
#include "features/character/decks/rules/editors/main_deck_editor.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/text/text_verifier.h"
#include "engine/errors.h"
#include "engine/text/characters.h"
#include "features/character/decks/rules/deck_helper.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/deck_validators.h"

namespace character {
namespace {

// Copies the deck's number, name and settings, but not its equipment.
void CopyIdentity(const puser::JobDeck& from, puser::JobDeck& to) {
  to.set_idx(from.idx());
  to.set_player_id(from.player_id());
  to.set_job_id(from.job_id());
  to.set_label(from.label());
  to.set_hp_use_at(from.hp_use_at());
  to.set_hp_use_order(from.hp_use_order());
}

}  // namespace

DeckEdit MainDeckEditor::Edit(int index, const items::EquipmentPtr& equipment) const {
  if (!equipment->HasValue()) throw engine::ArgumentError("New equipment is empty.", "equipment");
  auto deck = decks.CreateEditedDeck();
  const DeckCategory category = equipment->Category();
  const bool isFront = category == proto::EquipmentGroupCategory::Weapon;
  const auto old = deck.main.GetLine(index).GetByCategory(category);

  // Choosing the piece that is already in the slot means taking it out.
  if (old->Id() == equipment->Id()) {
    if (!MainDeckValidator::ValidateRemoval(deck.main, *equipment))
      return DeckEdit::Refuse(app::Term("Deck/AlertCantRemove"));
    deck.main.GetLine(index).Remove(category);
    // Skins need a front to wear them, so they leave with it.
    if (isFront) deck.skins.GetLine(index).RemoveAll();
    return DeckEdit::Change(*deck.main.Source(), deck.ToRecord());
  }

  if (const auto where = deck.main.GetIndex(*equipment)) {
    deck.main.GetLine(*where).Set(category, old);
    if (isFront) deck.skins.SwapLine(index, *where);
  } else {
    if (const auto refusal = MakeRoomForMember(deck.main, index, *equipment)) return DeckEdit::Refuse(*refusal);
    // If the piece comes from a sub slot, the old one takes that slot; otherwise a piece would
    // stand in both decks.
    deck.sub.Replace(*equipment, old);
    // The new front inherits the line's skins, but keeps only those that fit it.
    if (isFront) DeckHelper::RemoveUnequippedSkins(*equipment, deck.skins.GetLine(index));
  }
  deck.main.GetLine(index).Equip(equipment);
  // The piece has taken a new place, so there is no need to compare the records first.
  return {.record = std::make_shared<puser::JobDeck>(deck.ToRecord()), .placed = equipment};
}

DeckEdit MainDeckEditor::Swap(int index) const {
  if (!decks.CreateMainDeckLock().CanSwap(index)) return DeckEdit::Refuse(app::Term("Deck/AlertCanNotSwap"));
  auto deck = decks.CreateEditedDeck();
  std::swap(deck.main.GetLine(index), deck.main.GetLine(index + 1));
  deck.skins.SwapLine(index, index + 1);
  return DeckEdit::Change(*deck.main.Source(), deck.ToRecord()).OrRefuse("Deck/NothingToSwap");
}

DeckEdit MainDeckEditor::Recommend(const RecommendData& data) const {
  auto deck = decks.CreateEditedDeck();
  RecommendDeckEditor(decks.Owned()).RecommendMain(deck, decks.CreateMainDeckLock(), data);
  const auto record = deck.ToRecord();
  // Says why nothing happens, where Change alone would return an empty edit.
  if (!app::IsChangedMain(*deck.main.Source(), record))
    return DeckEdit::Refuse(app::Term("CharacterTop/AlreadyRecommended"));
  return DeckEdit::Change(*deck.main.Source(), record);
}

DeckEdit MainDeckEditor::ReleaseAll() const {
  const DeckRecord current = decks.CurrentDeck();
  puser::JobDeck record;
  // Starts from a blank record, so rears, sub pieces and skins are gone unless copied. The id is
  // kept because this is still the same deck.
  record.set_id(current->id());
  CopyIdentity(*current, record);
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    const auto front = DeckField::Main(line, proto::EquipmentGroupCategory::Weapon);
    front.Set(record, front.Get(*current));
    // Stops at the first front found, which stays in its own line: fronts 0, 7, 9 become 0, 7, 0.
    if (front.Get(record) != 0) break;
  }
  return DeckEdit::Change(*current, record).OrRefuse("Deck/NothingToRemove");
}

DeckEdit MainDeckEditor::Paste(uint32_t copiedIndex) const {
  const DeckRecord current = decks.CurrentDeck();
  // An index without a stored deck gives a blank record, and so pastes empty positions.
  auto record = decks.CopyCurrentJobDeckAt(copiedIndex);
  record.set_id(0);
  // Overwrites the number, name and potion setting that came along with the copied deck, so that
  // only its equipment is taken over.
  CopyIdentity(*current, record);
  return DeckEdit::Change(*current, record);
}

DeckEdit MainDeckEditor::BattleSetting(const BattleSettingSet& setting) const {
  const DeckRecord current = decks.CurrentDeck();
  auto record = *current;
  record.set_hp_use_at(setting.hpUseAt);
  record.set_hp_use_order(setting.hpUseOrder);
  return DeckEdit::Change(*current, record);
}

DeckRecord MainDeckEditor::CreateCopyAt(uint32_t index) const {
  const auto record = std::make_shared<puser::JobDeck>(*decks.CurrentDeck());
  // The copy must not pass for the current deck, so it gets no id and no name, only its own
  // number.
  record->set_id(0);
  record->set_idx(index);
  record->clear_label();
  return record;
}

std::optional<app::LocalizedFormatString> MainDeckEditor::ValidateName(std::string_view name) {
  // The limit itself is still allowed. Length is checked first, so a name that breaks both rules
  // gets this message.
  if (engine::CountCharacters(name) > DeckConstants::MaxDeckGroupNameLength)
    return app::Term("Deck/AlertNameOverLength", DeckConstants::MaxDeckGroupNameLength);
  if (!app::TextVerifierWithCanNotUse::IsValidText(name)) return app::Term("Dialog/ErrorCanNotUseCharacter");
  return std::nullopt;
}

}  // namespace character
