// The inventory's panel for the selected stack of runes.

#pragma once

#include "engine/ui/button.h"
#include "features/common/icons/rune_icon_view.h"
#include "features/items/equipment/runes/rune_details_view.h"

namespace items {

// Declares the panel that shows one stack of runes, with buttons for its stats by rarity and for
// selling. The panel handles the stats button itself but only reports clicks on the sell button,
// so the sale is up to whoever subscribes.
struct StackedRune;

class InventoryRuneDetailView : public engine::Component {
 public:
  void SetRune(const StackedRune& stack);
  void UpdateDetailView(const StackedRune& stack);  // its quantity
  void ResetDetailView();
  rx::Observable<rx::Unit> ObserveClickedSellButton() const { return sellButton->ObserveClick(); }

 private:
  void Created() override;

  engine::Ref<engine::SceneObject> noSelectMessageObject{this, "noSelectMessageObject"}, rootObject{this, "rootObject"};
  engine::Ref<common::RuneIconView> iconView{this, "iconView"};
  engine::Ref<RuneDetailsView> details{this, "details"};
  engine::Ref<engine::Button> runeRaritiesStatsButton{this, "runeRaritiesStatsButton"}, sellButton{this, "sellButton"};
  // Not owned: it points at the stack's master row, and is null while nothing is selected.
  const pmaster::Rune* currentRune = nullptr;
  rx::SerialDisposable statsDialog;
};

}  // namespace items
