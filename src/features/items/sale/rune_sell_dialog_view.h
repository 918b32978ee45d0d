// Asks how many runes of a stack to sell. Its result is the quantity, or 0 from the close button.

#pragma once

#include "features/common/icons/rune_icon_view.h"
#include "features/items/equipment/runes/rune_details_view.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/closable_dialog.h"

namespace items {

class RuneSellDialogView : public ui::ClosableDialogView<uint32_t> {
 public:
  void Setup(const StackedRune& stack);

 private:
  void Created() override;

  engine::Ref<common::RuneIconView> runeIconView{this, "runeIconView"};
  engine::Ref<RuneDetailsView> runeDetailsView{this, "runeDetailsView"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<engine::Text> priceText{this, "priceText"};
  engine::Ref<engine::Button> decideButton{this, "decideButton"};
  rx::SerialDisposable sliding;
};

}  // namespace items
