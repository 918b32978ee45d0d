// Asks how many of an item to sell, and shows what they bring.

#pragma once

#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"

namespace common {

class SellQuantityDecideDialogView : public ui::InformationDialogView {
 public:
  void Setup(const Bonus& bonus, const std::string& description, uint32_t maxQuantity, uint32_t unitPrice);
  // Emits the chosen quantity. The dialog stays open: its owner closes it once the sale is confirmed.
  rx::Observable<uint32_t> ObserveClickedExecButton() const;

 private:
  void ShowQuantity(uint32_t unitPrice);
  uint32_t Quantity() const { return static_cast<uint32_t>(slider->Value()); }

  engine::Ref<BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"};
  engine::Ref<engine::Text> quantityText{this, "quantityText"};
  engine::Ref<engine::Text> dodoText{this, "dodoText"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<engine::Button> execButton{this, "execButton"};
  rx::SerialDisposable sliding;
};

}  // namespace common
