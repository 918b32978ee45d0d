// The sub slots of a deck's three lines, for the editor and for whoever shows a deck read-only. Slots that the job
// never gets are left out.

#pragma once

#include "engine/ui/scroll_area.h"
#include "features/character/decks/rules/sub_deck.h"
#include "features/character/decks/rules/sub_deck_slot.h"
#include "features/character/decks/views/deck_equipment_icon_view.h"

namespace character {

class SubDeckCategoryView : public engine::Component {
  friend class SubDeckView;

  engine::Ref<engine::Text> title{this, "title"};
  engine::Ref<engine::SceneObject> slotRoot{this, "slotRoot"};
  std::array<engine::Weak<DeckEquipmentIconView>, DeckConstants::SubSlotNum> slotViews;  // made when first shown
};

class SubDeckLineView : public engine::Component {
  friend class SubDeckView;

  engine::Ref<engine::Text> title{this, "title"};
  engine::RefList<SubDeckCategoryView> categoryViews{this, "categoryViews",
                                                     4};  // as DeckConstants::EquipmentCategories
};

class SubDeckView : public engine::Component {
 public:
  void SetDeck(const SubDeck& deck, const SubDeckSlot& slots, const DeckViewOptions& options = {});
  // Marks the slots that opened after the job had `lastLevel`.
  void SetBadge(uint32_t lastLevel, const SubDeckSlot& slots);
  void RefreshPosition() { scrollRect->SetVerticalPosition(1); }

  rx::Observable<DeckEditEvent> ObserveEdit() const { return edits; }
  // Long presses of filled slots, if they are editable. Otherwise each press is for ObserveEdit().
  rx::Observable<items::EquipmentPtr> ObserveDetail() const { return details; }

 private:
  void Created() override;
  SubDeckCategoryView& CategoryView(int line, DeckCategory category) const;
  DeckEquipmentIconView& MakeSlotView(SubDeckCategoryView& parent, int slot, bool isEditable);

  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::RefList<SubDeckLineView> deckLineViews{this, "deckLineViews", DeckConstants::Lines};
  engine::Template<DeckEquipmentIconView> slotView{this, "slotView"};
  rx::Subject<DeckEditEvent> edits;
  rx::Subject<items::EquipmentPtr> details;
};

}  // namespace character
