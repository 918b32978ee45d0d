// The way to ask before something is paid for. Who has too little is told so, and led to where there is more.
//
//   if (!co_await ui::AskForPrice({.body = Term("Blacksmith/DialogConfirmLvup"),
//                                  .payment = {.currency = Currency::Dodo, .price = cost}}))
//     co_return;
//
// A video in place of a price: advertisement_dialog.h.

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
  std::shared_ptr<const pmisc::Guild> guild = {};  // for currencies that a guild has
};

uint64_t HeldQuantity(const CurrencyPayment& payment);  // of its currency

struct PriceQuestion {
  std::string body;
  CurrencyPayment payment;
  std::string positiveText = app::Term("OK");
  std::string attentionBody = {};
  std::string neutralText = {};  // of a second way to agree, at the same price
  proto::BoostSourceMain_Enum boostCampaign = {};
  std::function<void()> showed = {};
  const ConfirmCurrencyDialogView* view = nullptr;    // another view than the usual one
  DialogSetup<ConfirmCurrencyDialogView> setup = {};  // runs last when the view is filled
  std::optional<scene::SceneNavigator> shop = {};     // set by the shop, which has shown the price before it asks
};

// The button that the player agreed with: Positive or Neutral. None if they declined or can't pay.
engine::Task<std::optional<BackKeyButton>> AskForPrice(PriceQuestion question);

// Whether there is enough now. AskForPrice() tests it after the answer; the shop also before its first question.
engine::Task<bool> CanPay(CurrencyPayment payment, std::optional<scene::SceneNavigator> shop = {});

// How many tickets of a gacha the player spends: one, or `most` at once. 0 if they decline.
engine::Task<uint32_t> AskForTickets(uint32_t itemId, uint32_t most, uint32_t held);

}  // namespace ui
