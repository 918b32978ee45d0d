// Asks how many times to exchange, and shows the cost and the result.

#pragma once

#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/rules/exchange.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/closable_dialog.h"

namespace goals {

// Returns the count; 0 if the player closes the dialog.
class ItemExchangeConfirmDialogView : public ui::ClosableDialogView<uint32_t> {
 public:
  void SetExchange(const common::Exchange& exchange, uint32_t maxCount);

  // Throws Cancelled if the scene changes.
  static engine::Task<uint32_t> ChooseCount(common::Exchange exchange, uint32_t maxCount);

 private:
  void Created() override;
  void ShowCount(const common::Exchange& exchange, uint32_t count);

  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<common::BonusIconListView> materialIcons{this, "materialIcons"}, resultIcons{this, "resultIcons"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<engine::Button> okButton{this, "okButton"};
};

}  // namespace goals
