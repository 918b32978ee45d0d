// Chooses how many levels of an elixir to make, previews them, and makes them. It stays open on the new state.

#pragma once

#include "features/character/growth/elixir/elixir_views.h"
#include "features/character/growth/material_slots_view.h"
#include "features/items/blacksmith/parts/decision_button.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"

namespace character {

// Keeps just the elixir's id between calls, leaves the count in the slider, and derives the rest
// from the stored data. Open creates the dialog and hands the id to Setup; from then on the slider
// drives ShowPreview and the decision button drives Make. SelectLargestCount resets the limits
// both at the start and after each completed round.
class CharacterElixirMakeDialogView : public ui::InformationDialogView {
 public:
  static void Open(uint32_t elixirId);

 private:
  void Setup(uint32_t id);
  CharacterElixirModel Elixir() const;
  // Cuts off any fraction, so a slider value of 2.9 counts as 2 levels.
  uint32_t MakeCount() const { return static_cast<uint32_t>(makeCountAdjuster->Value()); }
  void SelectLargestCount();
  void ShowPreview();
  engine::Task<> Make();
  // Moves the gauge between two levels for show; the stored data plays no part in it.
  engine::Task<> PlayGauge(uint32_t from, uint32_t to);

  engine::Ref<CharacterElixirLevelView> levelView{this, "levelView"};
  engine::Ref<items::BlacksmithResultStatusGroup> gains{this, "gains"};
  engine::Ref<MaterialSlotsView> materials{this, "materials"};
  engine::Ref<ui::SliderWithButton> makeCountAdjuster{this, "makeCountAdjuster"};
  engine::Ref<items::DecisionButton> decisionButton{this, "decisionButton"};
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"};
  engine::Setting<float> gaugeDuration{this, "gaugeDuration", 0.5f},
      transitionDuration{this, "transitionDuration", 0.3f};
  // Stays 0 until Setup, which has to come before any call of Elixir().
  uint32_t elixirId = 0;
};

}  // namespace character
