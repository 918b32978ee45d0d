// The three lines of a main deck, for the editor and for whoever shows a deck read-only.

#pragma once

#include "features/character/decks/rules/main_deck.h"
#include "features/character/decks/rules/main_deck_lock.h"
#include "features/character/decks/views/deck_equipment_icon_view.h"
#include "features/character/decks/views/deck_swap_buttons.h"
#include "features/character/decks/views/race_bonus_views.h"

namespace character {

class MainDeckLineView : public engine::Component {
 public:
  void SetDeckLine(int index, const MainDeckLine& line, const MainDeckLockLine& lock, const DeckViewOptions& options);

 private:
  friend class MainDeckView;

  engine::Ref<SpecialEffectRaceBonusEffect> raceEffect{this, "raceEffect"};
  engine::Ref<engine::Text> title{this, "title"}, frontName{this, "frontName"};
  engine::Ref<engine::Button> lineInfoButton{this, "lineInfoButton"}, skinEditButton{this, "skinEditButton"};
  engine::RefList<DeckEquipmentIconView> slots{this, "slots", 4};  // as DeckConstants::EquipmentCategories
};

class MainDeckView : public engine::Component {
 public:
  void SetDeck(const MainDeck& deck, const MainDeckLock& lock, const DeckViewOptions& options = {});
  // Marks the positions that opened after the player had `lastLevel`.
  void SetBadge(uint32_t lastLevel, const MainDeckLock& lock);

  rx::Observable<DeckEditEvent> ObserveEdit() const;
  rx::Observable<items::EquipmentPtr> ObserveDetail() const;
  // These give the line's index; a swap that of the first of the two lines.
  rx::Observable<int> ObserveLineInfoClicked() const { return ObserveLines(&MainDeckLineView::lineInfoButton); }
  rx::Observable<int> ObserveSkinEdit() const { return ObserveLines(&MainDeckLineView::skinEditButton); }
  rx::Observable<int> ObserveSwapDeck() const { return swapButtons->ObserveClicked(); }

 private:
  rx::Observable<int> ObserveLines(engine::Ref<engine::Button> MainDeckLineView::* button) const;

  engine::RefList<MainDeckLineView> deckLineViews{this, "deckLineViews", DeckConstants::Lines};
  engine::Nested<DeckSwapButtons> swapButtons{this, "swapButtons"};
};

}  // namespace character
