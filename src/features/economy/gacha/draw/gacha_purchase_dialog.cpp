#include "features/economy/gacha/draw/gacha_purchase_dialog.h"

#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/items/inventory/rules/master_item.h"
#include "net/api/shop_api.h"
#include "proto/reward.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/advertisement_dialog.h"
#include "ui/confirmations/currency_dialog.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace economy {
namespace {

std::string CreateBody(const GachaModel& gacha, uint32_t count) {
  return app::Term("Dialog/GachaPurchaseConfirm", master::GetTitle(gacha.Master()), count);
}

ui::CurrencyPayment PaymentOf(const GachaModel& gacha, const GachaOffer& offer) {
  // A gacha that takes only tickets has no currency to show for its free draws.
  const auto type =
      gacha.PaymentType() == GachaPaymentType::Ticket && offer.price == 0 ? GachaPaymentType::Orb : gacha.PaymentType();
  return {.currency = GachaHelper::ToCurrency(type), .price = offer.price};
}

}  // namespace

GachaPurchaseDialog::GachaPurchaseDialog() {
  RunOn(rx::Observable<Order>(orders), [this](const Order& order) { return Purchase(order); });
}

void GachaPurchaseDialog::OpenSinglePaid(const GachaModel& gacha) {
  dialog =
      ui::ConfirmCurrency({.body = CreateBody(gacha, 1),
                           .payment = {.currency = app::Currency::BlueOrb, .price = gacha.Master().single_paid_price()},
                           .positive = Ordering(gacha, GachaDrawMode::PaidSingle)});
}

void GachaPurchaseDialog::OpenSingle(GachaPaymentType payment, const GachaModel& gacha) {
  if (payment == GachaPaymentType::Ad) return OpenAdvertisement(gacha);
  const bool isFree = gacha.CanDrawSingleFree() || gacha.GetSingleFreeRemainingCount() > 0;
  if (payment == GachaPaymentType::Ticket && !isFree) return OpenTicket(gacha);

  const GachaOffer offer = gacha.SingleOffer();
  dialog = ui::ConfirmCurrency(
      {.body = CreateBody(gacha, 1), .payment = PaymentOf(gacha, offer), .positive = Ordering(gacha, offer.mode)});
}

void GachaPurchaseDialog::OpenLump(const GachaModel& gacha) {
  using Code = ui::TutorialEvCode;
  const GachaOffer offer = gacha.LumpOffer();
  dialog.Clear();  // a tutorial code has one target at a time
  dialog =
      ui::ConfirmCurrency({.body = CreateBody(gacha, gacha.CurrentOption().lump_num()),
                           .payment = PaymentOf(gacha, offer),
                           .positive = Ordering(gacha, offer.mode),
                           .showed = [] { ui::TutorialEventSystem::Notify(Code::Gacha_NotifyLumpPurchaseDialogShow); },
                           .setup =
                               [](ui::ConfirmCurrencyDialogView& view) {
                                 return view.SetPositiveTutorialEvent(Code::Gacha_LumpPurchaseDialogOkButton);
                               }});
}

void GachaPurchaseDialog::OpenAgain(GachaDrawMode mode, GachaPaymentType payment, const GachaModel& gacha) {
  if (mode == GachaDrawMode::Lump || mode == GachaDrawMode::DailyFreeLump) return OpenLump(gacha);
  if (mode == GachaDrawMode::PaidSingle) return OpenSinglePaid(gacha);
  OpenSingle(payment, gacha);
}

void GachaPurchaseDialog::OpenTicket(const GachaModel& gacha) {
  const uint32_t itemId = gacha.Master().ticket_item_id();
  const uint32_t held = GachaHelper::GetTicketQuantity(itemId);
  if (held == 0) {
    throw engine::InvalidOperation(
        engine::Format("Don't have a gacha ticket. id:{0} ticket_id:{1}.", gacha.Id(), itemId));
  }
  const uint32_t tickets = std::min(held, GachaHelper::MaxTicketQuantity);
  const ui::CurrencyItem ticket{itemId,
                                items::MasterItemRepository::Find(itemId)->name,
                                assets::AssetPath(std::to_string(GachaHelper::GetTicketIconId(itemId))),
                                {}};
  dialog = ui::Owned(ui::ConfirmGachaTicket(ticket, tickets, held, Ordering(gacha, GachaDrawMode::Ticket),
                                            Ordering(gacha, GachaDrawMode::Ticket, tickets)));
}

void GachaPurchaseDialog::OpenAdvertisement(const GachaModel& gacha) {
  const Advertisement slot = gacha.GetAdvertisement();
  if (slot.GetRemainingCount() == 0) {
    throw engine::ArgumentError(engine::Format("Can't draw gacha by ad. id:{0} {1}", slot.Id(), slot.ToCountString()),
                                "gacha");
  }
  dialog = ui::ConfirmAdvertisement({.body = CreateBody(gacha, 1),
                                     .current = slot.GetCurrentCount(),
                                     .max = slot.GetMaxCount(),
                                     .positive = Ordering(gacha, GachaDrawMode::Ad)});
}

std::function<void()> GachaPurchaseDialog::Ordering(const GachaModel& gacha, GachaDrawMode mode, uint32_t count) {
  return [this, order = Order{gacha, mode, count}] { orders.OnNext(order); };
}

engine::Task<> GachaPurchaseDialog::Purchase(Order order) {
  if (order.gacha.IsExpired()) {
    ui::OpenOk(app::Term("Dialog/GachaExpired"));
    co_return;
  }
  const auto result = co_await net::GachaApi::Purchase(order.gacha.Id(), order.mode, order.count);
  purchaseResult.OnNext(std::make_shared<GachaResultArg>(order.mode, result));
}

}  // namespace economy
