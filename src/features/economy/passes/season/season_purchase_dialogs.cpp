/*
 * Runs the two purchase dialogs, each of which shows rewards and a price and then asks for
 * confirmation. Ask opens a dialog, Setup fills it and connects its buttons, and Purchase sends
 * the result after the player agrees. The close button sends the result that stands for no
 * purchase. In the level dialog the slider drives everything else: each new count refreshes the
 * price, the texts and the rewards together.
 */
#include "features/economy/passes/season/season_purchase_dialogs.h"

#include <cmath>

#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "ui/buttons/buttons.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace economy {
namespace {

// Used for the buttons and for the confirmation, so both name the same currency.
constexpr auto kCurrency = app::Currency::BlueOrb;

engine::Task<bool> AgreesToPay(std::string question, uint32_t price) {
  const auto answer = co_await ui::AskForPrice({.body = question, .payment = {.currency = kCurrency, .price = price}});
  // An answer without a value means that the player declined.
  co_return answer.has_value();
}

}  // namespace

// ---- levels

engine::Task<uint32_t> LevelPurchaseDialogView::Ask(std::shared_ptr<const SeasonSteps> steps, uint32_t level,
                                                    bool hasPremiumPass) {
  return ui::AskClosable<LevelPurchaseDialogView>([=](auto& view) { view.Setup(steps, level, hasPremiumPass); });
}

LevelPurchaseDialogView::LevelPurchaseDialogView() = default;
LevelPurchaseDialogView::~LevelPurchaseDialogView() = default;

void LevelPurchaseDialogView::Setup(std::shared_ptr<const SeasonSteps> steps, uint32_t level, bool hasPremiumPass) {
  purchaseButton->SetCurrencyType(static_cast<uint32_t>(kCurrency));
  // `level` must be below MaxLevel, because the difference is unsigned and would wrap around. At
  // level 12 of 50 the slider runs from 1 to 38.
  slider->SetLimit(1, static_cast<float>(steps->MaxLevel() - level));
  slider->SetValue(1);
  const auto counts = slider->ObserveValue().Select(
      [](const auto& value) { return static_cast<uint32_t>(std::lround(value.current)); });
  subscriptions << counts.DistinctUntilChanged().Subscribe([=, this](uint32_t chosen) {
    const SeasonLevelOffer offer = steps->OfferLevels(level, chosen, hasPremiumPass);
    // Stored for Purchase, which runs later from the button. Both come from the same choice, so
    // the confirmation matches what is displayed.
    count = chosen;
    price = offer.price;
    // Shows the number of levels and the level reached: 3 levels from level 12 give 3 and 15.
    countText->SetText(app::Term("Shop/SeasonPassLevelPurchaseCount", chosen, level + chosen));
    purchaseButton->SetPrice(price);
    common::ShowBonusList(*rewardList, offer.rewards);
  });
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(0); });
  RunOn(purchaseButton->ObserveClick(), [this] { return Purchase(); });
}

engine::Task<> LevelPurchaseDialogView::Purchase() {
  // Declining sends no result, so the dialog keeps waiting and the player can choose another
  // count.
  if (co_await AgreesToPay(app::Term("Shop/SeasonPassLevelPurchaseConfirm", count), price)) SendResult(count);
}

// ---- the premium pass

engine::Task<bool> PremiumPurchaseDialogView::Ask(common::Bonuses rewards, uint32_t price) {
  return ui::AskClosable<PremiumPurchaseDialogView>([=](auto& view) { view.Setup(rewards, price); });
}

PremiumPurchaseDialogView::PremiumPurchaseDialogView() = default;
PremiumPurchaseDialogView::~PremiumPurchaseDialogView() = default;

void PremiumPurchaseDialogView::Setup(const common::Bonuses& rewards, uint32_t price) {
  purchaseButton->SetCurrencyType(static_cast<uint32_t>(kCurrency));
  purchaseButton->SetPrice(price);
  common::ShowBonusList(*rewardList, rewards);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); });
  // The price is fixed for this dialog, so the handler captures it instead of using a member.
  RunOn(purchaseButton->ObserveClick(), [this, price] { return Purchase(price); });
}

engine::Task<> PremiumPurchaseDialogView::Purchase(uint32_t price) {
  if (co_await AgreesToPay(app::Term("Shop/SeasonPassPremiumPassConfirm"), price)) SendResult(true);
}

}  // namespace economy
