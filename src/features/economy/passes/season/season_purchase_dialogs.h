// Buys levels of the season pass, or the premium pass, for blue orbs. Both show the rewards before the purchase.

#pragma once

#include "engine/ui/text.h"
#include "features/economy/passes/rules/season_pass.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_view.h"

namespace ui {
class CommonButtonCurrencyView;
class SliderWithButton;
}  // namespace ui

namespace economy {

// The result is how many levels were paid for; 0 from the close button.
class LevelPurchaseDialogView : public ui::ClosableDialogView<uint32_t> {
 public:
  // Done when the dialog has closed.
  static engine::Task<uint32_t> Ask(std::shared_ptr<const SeasonSteps> steps, uint32_t level, bool hasPremiumPass);

  LevelPurchaseDialogView();
  ~LevelPurchaseDialogView() override;

  void Setup(std::shared_ptr<const SeasonSteps> steps, uint32_t level, bool hasPremiumPass);

 private:
  engine::Task<> Purchase();

  engine::Ref<engine::Text> countText{this, "countText"};
  engine::Ref<ui::VerticalScrollView> rewardList{this, "rewardList"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<ui::CommonButtonCurrencyView> purchaseButton{this, "purchaseButton"};
  uint32_t count = 1, price = 0;
};

// The result is whether the pass was paid for.
class PremiumPurchaseDialogView : public ui::ClosableDialogView<bool> {
 public:
  static engine::Task<bool> Ask(common::Bonuses rewards, uint32_t price);

  PremiumPurchaseDialogView();
  ~PremiumPurchaseDialogView() override;

  void Setup(const common::Bonuses& rewards, uint32_t price);

 private:
  engine::Task<> Purchase(uint32_t price);

  engine::Ref<ui::VerticalScrollView> rewardList{this, "rewardList"};
  engine::Ref<ui::CommonButtonCurrencyView> purchaseButton{this, "purchaseButton"};
};

}  // namespace economy
