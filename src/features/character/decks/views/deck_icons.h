// All main positions of a deck as plain icons, line by line.

#pragma once

#include "features/character/decks/rules/main_deck.h"
#include "features/common/icons/equipment_slot_views.h"

namespace character {

inline constexpr size_t kDeckIcons = DeckConstants::Lines * DeckConstants::EquipmentCategories.size();

void ShowDeckIcons(const engine::RefList<common::EquipmentSetIconView>& icons, const MainDeck& deck,
                   uint32_t totalJobLevel);

}  // namespace character
