// The result of editing a deck. Editors change nothing themselves: a screen sends the record, and shows
// the deck that the reply brings. So a refused request leaves nothing to undo.

#pragma once

#include <optional>

#include "app/text/localized_format_string.h"
#include "features/character/decks/rules/deck_fields.h"

namespace character {

class MainDeck;

struct DeckEdit {
  static DeckEdit Refuse(app::LocalizedFormatString reason) { return {.refusal = std::move(reason)}; }
  // Nothing to send when `edited` equals `before`.
  static DeckEdit Change(const puser::JobDeck& before, puser::JobDeck edited);
  // Returns a refusal if there is nothing to send, so that the player learns why nothing happens.
  DeckEdit OrRefuse(const char* reasonTerm) const { return record ? *this : Refuse(app::Term(reasonTerm)); }

  DeckRecord record = nullptr;  // the whole deck, for "/job/deck/set"; null when there is nothing to send
  std::optional<app::LocalizedFormatString> refusal = std::nullopt;
  items::EquipmentPtr placed = nullptr;  // the piece that took a slot; its character speaks
};

// Applies the same-member rule to a piece that is about to enter a line. A weapon displaces a rear of its member;
// any other clash is refused with the returned reason.
std::optional<app::LocalizedFormatString> MakeRoomForMember(MainDeck& deck, int index,
                                                            const items::LightweightEquipment& equipment);

}  // namespace character
