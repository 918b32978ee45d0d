/*
 * Edits the skins of one line, always starting from the current deck. Checks come first, against
 * the line's front and the other lines; then ChangeLine applies the change to a copy and packs it
 * as a DeckEdit. Since nothing is kept between calls, a new edit builds on whatever the stored
 * data holds by then.
 */
#include "features/character/decks/rules/editors/skin_editor.h"

#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/deck_validators.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/equipment/rules/stylish_position.h"
#include "pmaster/equipment.pb.h"
#include "puser/job.pb.h"

namespace character {

items::EquipmentPtr SkinEditor::Front() const {
  return decks.CreateMainDeck(decks.CurrentDeck()).GetLine(lineIndex).Front();
}

SkinDeck SkinEditor::Skins() const { return decks.CreateSkinDeck(*decks.CurrentDeck()); }

SkinDeckLine SkinEditor::Line() const { return Skins().GetLine(lineIndex); }

figures::MasterOutfit SkinEditor::Outfit() const {
  const SkinDeckLine line = Line();
  // The empty piece becomes id 0, without asking it for a master row.
  const auto masterId = [](const items::EquipmentPtr& piece) { return piece->HasValue() ? piece->Master().id() : 0; };
  const auto at = [&](SkinPosition position) { return masterId(line.GetEquipment(position)); };
  using enum figures::StylishFlag::Position;
  return {masterId(Front()), at(Head), at(Body), at(Costume), at(Weapon), at(Device), line.Flag()};
}

items::EquipmentList SkinEditor::Candidates(SkinPosition position) const {
  const auto front = Front();
  if (!front->HasValue()) return {};
  auto pieces = decks.Owned().GetEquipments();
  std::erase_if(pieces, [&](const items::EquipmentPtr& piece) {
    // The order matters: only stylish categories are asked for their position, and the fit, which
    // may look up master rows, is tested last.
    return !items::IsStylish(piece->Category()) || items::ToStylishFlagPosition(piece->Category()) != position ||
           !SkinValidator::Fits(*front, *piece);
  });
  return pieces;
}

bool SkinEditor::IsWorn(const items::LightweightEquipment& equipment) const {
  // The category alone tells the position, so the piece is compared with just one field of the
  // record.
  const auto field = DeckField::Skin(lineIndex, items::ToStylishFlagPosition(equipment.Category()));
  return field.Get(*decks.CurrentDeck()) == equipment.Id();
}

bool SkinEditor::CanEquip(const items::LightweightEquipment& equipment) const {
  return SkinValidator::ValidateOtherEquipped(Skins(), lineIndex, equipment);
}

DeckEdit SkinEditor::Edit(const items::EquipmentPtr& equipment) const {
  // The screen offers only fitting pieces but also lists those worn in other lines, so a caller
  // should ask CanEquip before it comes here.
  if (!SkinValidator::Fits(*Front(), *equipment))
    throw engine::ArgumentError(engine::Format("The skin {0} doesn't fit the front.", equipment->Id()), "equipment");
  if (!CanEquip(*equipment))
    throw engine::ArgumentError(engine::Format("Already equipped other line. id:{0}.", equipment->Id()), "equipment");
  return ChangeLine([&](SkinDeckLine& line) {
    // Reads the stored deck rather than `line`, which is still an unchanged copy of it at this
    // point.
    if (IsWorn(*equipment)) return line.Remove(items::ToStylishFlagPosition(equipment->Category()));
    line.Equip(equipment);
  });
}

DeckEdit SkinEditor::EditFlag(SkinPosition position) const {
  // The flag belongs to a worn piece, so there is nothing to flip at an empty position.
  if (!Line().GetEquipment(position)->HasValue())
    throw engine::InvalidOperation(engine::Format("{0} is not equipped.", engine::EnumName(position)));
  return ChangeLine([position](SkinDeckLine& line) { line.FlipFlag(position); });
}

// If the record comes out equal to the current one, the player gets a reason instead of silence.
DeckEdit SkinEditor::Reset() const { return ChangeLine(&SkinDeckLine::RemoveAll).OrRefuse("Deck/NothingToRemove"); }

DeckEdit SkinEditor::ChangeLine(const std::function<void(SkinDeckLine&)>& change) const {
  // The line is changed inside a local SkinDeck, and only its skin fields are written over a copy
  // of the current record. Main and sub positions therefore pass through as they are.
  SkinDeck skins = Skins();
  change(skins.GetLine(lineIndex));
  auto record = *decks.CurrentDeck();
  return DeckEdit::Change(*decks.CurrentDeck(), skins.FillProto(record));
}

}  // namespace character
