// The bar of the sale mode.

#pragma once

#include "app/text/number_text.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace character {

// Shows how many pieces are chosen for a sale and what they bring, and passes on the taps of its
// three buttons. It keeps no selection, so its owner hands in the count and the price again
// whenever the choice changes.
class EquipmentSaleView : public engine::Component {
 public:
  // The count also drives the sale button: at 0 it can't be tapped, from 1 on it can.
  void SetSalesCount(size_t count, size_t limit) {
    saleCountText->SetText(std::to_string(count) + " / " + std::to_string(limit));
    saleButton->SetInteractable(count > 0);
  }
  void SetSalesPrice(uint64_t price) { salePriceText->SetText(app::ToCommaString(price)); }

  rx::Observable<rx::Unit> ObserveCancel() const { return cancelButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveSaleSetting() const { return saleSettingButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveSale() const { return saleButton->ObserveClick(); }

 private:
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"}, saleSettingButton{this, "saleSettingButton"};
  engine::Ref<engine::Button> saleButton{this, "saleButton"};
  engine::Ref<engine::Text> saleCountText{this, "saleCountText"}, salePriceText{this, "salePriceText"};
};

}  // namespace character
