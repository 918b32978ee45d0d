// The edits of the main deck screen, each applied to the current deck as the stored data has it.

#pragma once

#include "features/character/decks/rules/battle_setting_set.h"
#include "features/character/decks/rules/editors/deck_edit.h"
#include "features/character/decks/rules/editors/recommend_deck_editor.h"

namespace character {

class DeckRepository;

class MainDeckEditor {
 public:
  explicit MainDeckEditor(const DeckRepository& decks) : decks(decks) {}

  // Puts the piece into that line, or takes it out if it is there. One that is elsewhere in the main or sub deck
  // changes places with the line's piece. Skins follow their fronts.
  DeckEdit Edit(int index, const items::EquipmentPtr& equipment) const;
  // Exchanges the line with the next one, skins included. Sub slots stay.
  DeckEdit Swap(int index) const;
  DeckEdit Recommend(const RecommendData& data) const;
  // Keeps only the first front.
  DeckEdit ReleaseAll() const;
  // All equipment of that deck; the name and the potion setting stay.
  DeckEdit Paste(uint32_t copiedIndex) const;
  DeckEdit BattleSetting(const BattleSettingSet& setting) const;
  // A deck that the player never used begins as a copy of the current one.
  DeckRecord CreateCopyAt(uint32_t index) const;

  // Why a deck or a group can't have this name.
  static std::optional<app::LocalizedFormatString> ValidateName(std::string_view name);

 private:
  const DeckRepository& decks;
};

}  // namespace character
