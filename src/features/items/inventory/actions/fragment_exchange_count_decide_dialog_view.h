// Asks how many times to exchange fragments, and shows what that takes and gives.

#pragma once

#include "app/currency.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/items/inventory/rules/fragment_exchanges.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"

namespace items {

class FragmentExchangeCountDecideDialogView : public ui::InformationDialogView {
 public:
  // With a `maxCount` of 0 it shows one exchange, which can't be made.
  void Setup(const FragmentExchange& exchange, uint32_t maxCount);
  rx::Observable<uint32_t> ObserveClickedExecButton() const;

 private:
  engine::Ref<common::BonusIconView> materialBonusIconView{this, "materialBonusIconView"};
  engine::Ref<common::BonusIconView> resultIconView{this, "resultIconView"};
  engine::Ref<engine::Text> useQuantityText{this, "useQuantityText"}, requireQuantityText{this, "requireQuantityText"};
  engine::Ref<engine::Text> resultQuantityText{this, "resultQuantityText"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<engine::SceneObject> costRoot{this, "costRoot"};
  engine::Ref<engine::Image> currencyImage{this, "currencyImage"};
  engine::Ref<engine::Text> currencyQuantityText{this, "currencyQuantityText"};
  engine::Ref<engine::Button> execButton{this, "execButton"};
};

app::Currency CurrencyOfCost(const common::Bonus& cost);

}  // namespace items
