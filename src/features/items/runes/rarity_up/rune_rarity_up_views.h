// The rarity-up of a rune, the question of its bulk form, and its result.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/blacksmith/parts/material_view.h"
#include "features/items/runes/rules/rune_rarity_up.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"

namespace items {

// The rarity, then each stat that changes.
StatusRows RuneChangeRows(const puser::Rune& before, const puser::Rune& after);

class BlacksmithRuneRarityUpView : public SingleBaseView {
 public:
  void ShowCount(uint32_t chosen, uint32_t required);

  MaterialView& SameRune() const { return *sameRune; }
  MaterialView& MaterialRune() const { return *materialRune; }
  engine::Button& BulkButton() const { return *bulkButton; }
  rx::Observable<rx::Unit> ObserveDetailsClicked() const { return runeDetailsButton->ObserveClick(); }

 private:
  engine::Ref<MaterialView> sameRune{this, "sameRune"}, materialRune{this, "materialRune"};
  engine::Ref<engine::Text> quantityText{this, "quantityText"};
  engine::Ref<engine::Button> bulkButton{this, "bulkButton"}, runeDetailsButton{this, "runeDetailsButton"};
};

// Its result is the number of rarity-ups, or empty from the close button.
class RuneBulkRarityUpSelectDialogView : public ui::ClosableDialogView<std::optional<uint32_t>> {
 public:
  void Setup(const pmaster::Rune& rune, const BulkRarityUpModel& model, uint32_t costUnit);

 private:
  void Created() override;
  uint32_t Count() const { return static_cast<uint32_t>(slider->Value()); }

  engine::Ref<common::RuneIconView> runeIconView{this, "runeIconView"};
  engine::Ref<engine::Text> titleText{this, "titleText"}, consumeCountText{this, "consumeCountText"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<DecisionButton> decisionButton{this, "decisionButton"};
};

class BlacksmithRuneRarityUpResultView : public BlacksmithResultView {
 public:
  // `bulkCount` is 0 for a single rarity-up.
  engine::Task<> Play(const puser::Rune& before, const LightweightRune& after, PowerChange power, uint32_t bulkCount);

 private:
  engine::Ref<common::RuneIconView> runeIcon{this, "runeIcon"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<BlacksmithResultStatusGroup> statusGroup{this, "statusGroup"};
};

}  // namespace items
