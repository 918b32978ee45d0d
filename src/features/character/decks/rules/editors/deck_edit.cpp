/*
 * Decides whether an edit is worth sending, and settles a clash of members before a piece enters a
 * line.
 */
#include "features/character/decks/rules/editors/deck_edit.h"

#include "app/stored_data/job_deck_queries.h"
#include "features/character/decks/rules/deck_validators.h"

namespace character {

DeckEdit DeckEdit::Change(const puser::JobDeck& before, puser::JobDeck edited) {
  if (!app::IsChangedAny(before, edited)) return {};
  return {.record = std::make_shared<puser::JobDeck>(std::move(edited))};
}

std::optional<app::LocalizedFormatString> MakeRoomForMember(MainDeck& deck, int index,
                                                            const items::LightweightEquipment& equipment) {
  if (MainDeckValidator::ValidateSameMember(deck, index, equipment)) return std::nullopt;
  if (MainDeckValidator::IsSameCharacterOpen()) return app::Term("Deck/AlertSameCharacter");
  // Past this check the piece is a weapon and no other front shows its member, so the clash can
  // only come from a rear, which makes room.
  if (equipment.Category() != proto::EquipmentGroupCategory::Weapon || deck.HasSameMemberFront(index, equipment))
    return app::Term("Deck/AlertSameMember");
  deck.RemoveSameMemberRear(equipment);
  return std::nullopt;
}

}  // namespace character
