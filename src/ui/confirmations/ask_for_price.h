// Asks the player before a payment. If the player has too little, a message offers the screen where more is available:
//
//   if (!co_await ui::AskForPrice({.body = Term("Blacksmith/DialogConfirmLvup"),
//                                  .payment = {.currency = Currency::Dodo, .price = cost}}))
//     co_return;
//
// See advertisement_dialog.h for videos instead of a price.

#pragma once

#include "scene/navigation/scene_navigator.h"
#include "ui/confirmations/currency_dialog.h"

namespace pmisc {
class Guild;
}

namespace ui {

struct CurrencyPayment {
  app::Currency currency;
  uint64_t price;
  uint32_t itemId = 0;                             // for Currency::Item
  std::shared_ptr<const pmisc::Guild> guild = {};  // for a guild's currencies
};

uint64_t HeldQuantity(const CurrencyPayment& payment);  // the amount that the player has

struct PriceQuestion {
  std::string body;
  CurrencyPayment payment;
  std::string positiveText = app::Term("OK");
  std::string attentionBody = {};
  std::string neutralText = {};  // text of a second button that also accepts the price
  proto::BoostSourceMain_Enum boostCampaign = {};
  std::function<void()> showed = {};
  const ConfirmCurrencyDialogView* view = nullptr;    // replaces the default view
  DialogSetup<ConfirmCurrencyDialogView> setup = {};  // called last when the view is filled
  std::optional<scene::SceneNavigator> shop = {};     // set by the shop, which shows the price itself
};

// Returns the button with which the player accepted, Positive or Neutral. None if the player declined or can't pay.
engine::Task<std::optional<BackKeyButton>> AskForPrice(PriceQuestion question);

// Tells whether the player has enough. AskForPrice() checks this after the answer, and the shop also before its first
// question.
engine::Task<bool> CanPay(CurrencyPayment payment, std::optional<scene::SceneNavigator> shop = {});

// Asks how many gacha tickets to use: one, or `most` at once. Returns 0 if the player declines.
engine::Task<uint32_t> AskForTickets(uint32_t itemId, uint32_t most, uint32_t held);

}  // namespace ui
