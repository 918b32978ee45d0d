#include "features/economy/gacha/draw/gacha_purchase_dialog.h"

#include "features/economy/gacha/rules/gacha_helper.h"
#include "net/api/shop_api.h"
#include "proto/reward.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/advertisement_dialog.h"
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
  RunOn(rx::Observable<Draw>(draws), [](const Draw& draw) { return draw(); });
}

void GachaPurchaseDialog::OpenSinglePaid(const GachaModel& gacha) {
  Ask(gacha, GachaDrawMode::PaidSingle,
      {.body = CreateBody(gacha, 1),
       .payment = {.currency = app::Currency::BlueOrb, .price = gacha.Master().single_paid_price()}});
}

void GachaPurchaseDialog::OpenSingle(GachaPaymentType payment, const GachaModel& gacha) {
  if (payment == GachaPaymentType::Ad) return draws.OnNext([=, this] { return DrawForAdvertisement(gacha); });
  const bool isFree = gacha.CanDrawSingleFree() || gacha.GetSingleFreeRemainingCount() > 0;
  if (payment == GachaPaymentType::Ticket && !isFree) return draws.OnNext([=, this] { return DrawForTickets(gacha); });

  const GachaOffer offer = gacha.SingleOffer();
  Ask(gacha, offer.mode, {.body = CreateBody(gacha, 1), .payment = PaymentOf(gacha, offer)});
}

void GachaPurchaseDialog::OpenLump(const GachaModel& gacha) {
  using Code = ui::TutorialEvCode;
  const GachaOffer offer = gacha.LumpOffer();
  Ask(gacha, offer.mode,
      {.body = CreateBody(gacha, gacha.CurrentOption().lump_num()),
       .payment = PaymentOf(gacha, offer),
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

void GachaPurchaseDialog::Ask(const GachaModel& gacha, GachaDrawMode mode, const ui::PriceQuestion& question) {
  draws.OnNext([=, this] { return DrawForPrice(gacha, mode, question); });
}

engine::Task<> GachaPurchaseDialog::DrawForPrice(GachaModel gacha, GachaDrawMode mode, ui::PriceQuestion question) {
  if (co_await ui::AskForPrice(question)) co_await Purchase(gacha, mode, 1);
}

engine::Task<> GachaPurchaseDialog::DrawForTickets(GachaModel gacha) {
  const uint32_t itemId = gacha.Master().ticket_item_id();
  const uint32_t held = GachaHelper::GetTicketQuantity(itemId);
  if (held == 0) {
    throw engine::InvalidOperation(
        engine::Format("Don't have a gacha ticket. id:{0} ticket_id:{1}.", gacha.Id(), itemId));
  }
  const uint32_t count = co_await ui::AskForTickets(itemId, std::min(held, GachaHelper::MaxTicketQuantity), held);
  if (count > 0) co_await Purchase(gacha, GachaDrawMode::Ticket, count);
}

engine::Task<> GachaPurchaseDialog::DrawForAdvertisement(GachaModel gacha) {
  const Advertisement slot = gacha.GetAdvertisement();
  const bool isWatched =
      co_await ui::ConfirmAdvertisement({CreateBody(gacha, 1), slot.GetCurrentCount(), slot.GetMaxCount()});
  if (isWatched) co_await Purchase(gacha, GachaDrawMode::Ad, 1);
}

engine::Task<> GachaPurchaseDialog::Purchase(GachaModel gacha, GachaDrawMode mode, uint32_t count) {
  if (gacha.IsExpired()) co_return co_await ui::Inform(app::Term("Dialog/GachaExpired"));
  const auto result = co_await net::GachaApi::Purchase(gacha.Id(), mode, count);
  purchaseResult.OnNext(std::make_shared<GachaResultArg>(mode, result));
}

}  // namespace economy
