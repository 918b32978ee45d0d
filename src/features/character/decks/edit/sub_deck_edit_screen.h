// The sub deck screen of the deck scene.

#pragma once

#include "engine/task/task_owner.h"
#include "features/character/decks/edit/deck_edit_context.h"
#include "features/character/decks/rules/editors/sub_deck_editor.h"
#include "features/character/decks/views/deck_swap_buttons.h"
#include "features/character/decks/views/sub_deck_view.h"
#include "features/character/stats/combat_power_value_view.h"

namespace character {

// Separates the widgets of the sub deck screen from the controller that reacts to them. The view
// passes names and power values through to its widgets and exposes the clicks. The controller
// subscribes to those clicks and to the deck data in its constructor, then sends changes through
// its editor. Both the view and the context are held by reference, so they must outlive the
// controller.
class SubDeckEditView : public engine::Component {
 public:
  SubDeckView& DeckView() const { return *subDeckView; }
  const DeckSwapButtons& SwapButtons() const { return *swapButtons; }
  void SetName(const std::string& name) { nameText->SetText(name); }
  void SetPower(uint32_t power) { powerView->SetValue(power); }

  rx::Observable<rx::Unit> ObserveResetClicked() const { return resetButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveRecommendClicked() const { return recommendButton->ObserveClick(); }

 private:
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<CombatPowerValueView> powerView{this, "powerView"};
  engine::Ref<SubDeckView> subDeckView{this, "subDeckView"};
  engine::Nested<DeckSwapButtons> swapButtons{this, "swapButtons"};
  engine::Ref<engine::Button> resetButton{this, "resetButton"}, recommendButton{this, "recommendButton"};
};

// Lives for one visit of the screen.
class SubDeckEditController : public engine::TaskOwner {
 public:
  SubDeckEditController(SubDeckEditView& view, const DeckEditContext& context);

 private:
  void ShowDeck();
  void OpenEquipmentSelection(const DeckEditEvent& slot);
  // These three tasks can stop at a confirmation dialog, so the deck may have changed by the time
  // they resume.
  engine::Task<> ResetAsync();
  engine::Task<> RecommendAsync();
  engine::Task<> SwapAsync(int line);

  SubDeckEditView& view;
  const DeckEditContext& context;
  const SubDeckEditor editor;
  // Shared by the slot detail and the equipment selection: opening either disposes the other.
  rx::SerialDisposable dialog;
};

}  // namespace character
