#include "features/home/housing/shop/roriz_shop_purchase.h"

#include "features/home/housing/placement/housing_item_icon.h"
#include "features/home/housing/roriz_dialog.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/items.h"
#include "net/api/shop_api.h"
#include "net/errors/api_error_code.h"
#include "pmaster/item.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/shop.pb.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/advertisement_dialog.h"
#include "ui/confirmations/ask_for_price.h"

namespace home {
namespace {

using app::Term;

engine::Task<> SendPurchase(RorizShopItem item, uint32_t quantity) {
  const auto reply =
      co_await net::ShopApi::BuyAsync(item.Master().id(), quantity, 0, !item.Payment()).With(net::RequestOption::Std);
  const bool isBought = net::ApiErrorCode::Get(reply->error()) == net::ApiErrorCode::None;
  co_await ui::Inform(isBought ? Term("Shop/PurchaseSuccess", master::ItemName(item.Goods()))
                               : Term("Field/PurchaseFailure"));
}

engine::Task<bool> AgreesToPay(RorizShopItem item, uint32_t quantity) {
  const std::string& name = master::ItemName(item.Goods());
  const std::string question =
      quantity == 1 ? Term("Shop/PurchaseConfirm", name) : Term("Shop/PurchaseMultiConfirm", name, quantity);
  if (!item.Payment()) {
    const economy::Advertisement slot = item.Advertisement();
    co_return co_await ui::ConfirmAdvertisement({question, slot.GetCurrentCount(), slot.GetMaxCount()});
  }
  const pmaster::ShopPayment& row = *item.Payment();
  const auto answer = co_await ui::AskForPrice(
      {.body = question,
       .payment = {schema::Known<app::Currency>(row.type()), uint64_t{row.price()} * quantity, row.item_id()},
       .positiveText = Term("Shop/ButtonBuy")});
  co_return answer.has_value();
}

// Returns false after a message if the sale has ended.
engine::Task<bool> IsOnSale(RorizShopItem item) {
  if (master::IsInPeriod(item.Master())) co_return true;
  co_await ui::Inform(Term("Shop/ExpiredPurchaseFailure"));
  co_return false;
}

}  // namespace

engine::Task<> PurchaseRorizShopItem(RorizShopItem item) {
  if (const std::string lock = item.GetTextRestriction(); !lock.empty()) co_return co_await ui::Inform(lock);
  const uint32_t quantity =
      co_await RunRorizDialog<RorizShopConfirmBuyDialogView>([item](auto& view) { view.Setup(item); });
  if (quantity == 0 || !co_await IsOnSale(item)) co_return;
  if (co_await AgreesToPay(item, quantity) && co_await IsOnSale(item)) co_await SendPurchase(item, quantity);
}

std::string WatchAdsText(const RorizShopItem& item) {
  const economy::Advertisement slot = item.Advertisement();
  return Term("WatchAdsRremainingTimes", slot.GetCurrentCount(), slot.GetMaxCount());
}

void RorizShopConfirmBuyDialogView::Setup(const RorizShopItem& item) {
  itemName->SetText(master::MasterUtil::GetText(item.Master().text_name()));
  description->SetText(master::MasterUtil::GetText(item.Master().text_description()));
  label->SetText(item.LabelText());
  subscriptions << ShowHousingItem(*icon, item.Goods());
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(0); });
  subscriptions << buttonBuy->ObserveClick().Merge(buttonBuyAds->ObserveClick()).Subscribe([this](auto) {
    SendResult(buyQuantity);
  });

  const pmaster::ShopPayment* const payment = item.Payment();
  buttonBuy->Object().SetActive(payment != nullptr);
  buttonBuyAds->Object().SetActive(payment == nullptr);
  slider->Object().SetActive(item.MostAtOnce() > 1);
  if (!payment) return textAds->SetText(WatchAdsText(item));
  buttonBuy->SetData(*payment);
  slider->SetLimit(1, static_cast<float>(item.MostAtOnce()));
  slider->SetValue(1);
  subscriptions << slider->ObserveValue().Subscribe([this, payment](const ui::SliderValueEvent& value) {
    buyQuantity = std::max(static_cast<uint32_t>(value.current), 1u);
    buttonBuy->SetPrice(int64_t{payment->price()} * buyQuantity);
  });
}

}  // namespace home
