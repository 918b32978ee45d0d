#include "ui/confirmations/ask_for_price.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "engine/log.h"
#include "engine/text/names.h"
#include "master/look_up.h"
#include "master/queries/boosts.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/user_data.pb.h"
#include "scene/surroundings.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/shortage.h"
#include "ui/dialogs/until_closed.h"

namespace ui {

using app::Currency;
using app::Term;
using engine::Task;
using Answer = std::optional<BackKeyButton>;

namespace {

// ---- Tests whether the player can pay.

Task<> TellShortage(CurrencyPayment payment, std::optional<scene::SceneNavigator> shop) {
  if (shop && payment.currency == Currency::Item) {
    const std::string& name = master::ItemName(*master::Find<pmaster::Item>(payment.itemId));
    co_return co_await Inform(Term("Shop/PurchaseUnavailableErrorItem", name));
  }
  const Shortage shortage = FindShortage(payment.currency, shop.has_value());
  if (!shortage.scene) co_return co_await Inform(shortage.body);
  if (!co_await Confirm(shortage.body, shortage.jump)) co_return;
  if (shop) co_return shop->JumpScene(shortage.scene, shortage.SceneArg());
  scene::Transition::Jump(shortage.scene, shortage.SceneArg());
}

Task<bool> AskPlainly(uint32_t price) {
  const uint32_t red = app::StoredContext::Instance().Get<proto::Currency>()->red_orb();
  return Confirm(Term("Dialog/UseBlueOrb", red, price - red));
}

// Nobody spends blue orbs for red ones without having been asked.
Task<bool> AgreesToBlueOrbs(CurrencyPayment payment) {
  if (payment.currency != Currency::RedOrb) return engine::Finished(true);
  const bool isCoveredByRed = app::StoredContext::Instance().Get<proto::Currency>()->red_orb() >= payment.price;
  if (isCoveredByRed || HeldQuantity(payment) < payment.price) return engine::Finished(true);
  const auto& ask = scene::Surroundings::Instance().askForBlueOrbs;
  const auto price = static_cast<uint32_t>(payment.price);
  return ask ? ask(price) : AskPlainly(price);
}

// ---- Questions.

CurrencyItem ShownItem(uint32_t itemId) {
  const auto row = master::Find<pmaster::Item>(itemId);
  return {.name = master::ItemName(*row), .icon = std::to_string(row->resource_id())};
}

std::shared_ptr<ConfirmCurrencyDialog> OpenPriceQuestion(const PriceQuestion& question) {
  const CurrencyPayment& payment = question.payment;
  const std::string price =
      payment.price == 0 ? Term("Shop/FreePurchase").ToString() : engine::Format("{0:#,0}", payment.price);
  ConfirmCurrencyDialogView::Content content{.body = question.body,
                                             .attentionBody = question.attentionBody,
                                             .currency = payment.currency,
                                             .useCurrencyValue = price,
                                             .value = price,
                                             .expansionValue = price,
                                             .boostCampaign = question.boostCampaign};
  if (payment.currency == Currency::Item) content.item = ShownItem(payment.itemId);
  const auto& view = question.view ? *question.view : ResidentView<ConfirmCurrencyDialogView>();
  return ConfirmCurrencyDialog::Builder(view, question.setup)
      .SetContent(std::move(content))
      .SetPositiveButton(question.positiveText)
      .SetNeutralButton(question.neutralText)
      .SetNegativeButton(Term("Cancel"))
      .SetBackKeyButton(BackKeyButton::Negative)
      .SetShowedAction(question.showed)
      .BuildOnWindow();
}

float CampaignRate(const PriceQuestion& question) {
  return master::BoostMaster::GetBoostValueRate(app::StoredContext::Instance(), question.boostCampaign).value;
}

Task<Answer> AskWithPrice(PriceQuestion question) {
  const BackKeyButton pressed = co_await AnswerOf(OpenPriceQuestion(question));
  if (pressed == BackKeyButton::Negative || !co_await AgreesToBlueOrbs(question.payment)) co_return std::nullopt;
  co_return pressed;
}

Task<Answer> AskInShop(PriceQuestion question) {
  if (!co_await AgreesToBlueOrbs(question.payment) || !co_await Confirm(question.body)) co_return std::nullopt;
  co_return BackKeyButton::Positive;
}

}  // namespace

uint64_t HeldQuantity(const CurrencyPayment& payment) {
  return app::HeldQuantity(app::StoredContext::Instance(), payment.currency, payment.itemId, payment.guild.get());
}

Task<bool> CanPay(CurrencyPayment payment, std::optional<scene::SceneNavigator> shop) {
  if (payment.currency == Currency::None || !schema::IsMember<proto::PaymentType::Enum>(int64_t(payment.currency))) {
    engine::LogError("Invalid currency: " + engine::EnumName(payment.currency));
    co_await Inform(Term("NeedsNewerVersion"));
    co_return false;
  }
  if (app::IsCash(payment.currency) || HeldQuantity(payment) >= payment.price) co_return true;
  co_await TellShortage(payment, shop);
  co_return false;
}

Task<Answer> AskForPrice(PriceQuestion question) {
  const float campaign = CampaignRate(question);
  const Answer answer = co_await (question.shop ? AskInShop(question) : AskWithPrice(question));
  if (answer && CampaignRate(question) != campaign) {
    co_await Inform(Term("Shop/PriceChanged"));
    co_return std::nullopt;
  }
  if (!answer || !co_await CanPay(question.payment, question.shop)) co_return std::nullopt;
  co_return answer;
}

Task<uint32_t> AskForTickets(uint32_t itemId, uint32_t most, uint32_t held) {
  CurrencyItem ticket = ShownItem(itemId);
  const std::string question = Term("Dialog/GachaPurchaseConfirmByTicket", ticket.name);
  ticket.name = Term("PossessionCount");
  ConfirmCurrencyDialog::Builder builder;
  builder
      .SetContent({.body = question,
                   .currency = Currency::Item,
                   .item = ticket,
                   .useCurrencyValue = engine::Format("{0:#,0}", held),
                   .value = "1",
                   .expansionValue = engine::Format("{0:#,0}", most)})
      .SetPositiveButton(Term("Dialog/GachaButtonDraw", 1))
      .SetNegativeButton(Term("Cancel"))
      .SetBackKeyButton(BackKeyButton::Negative);
  if (most > 1) builder.SetNeutralButton(Term("Dialog/GachaButtonDraw", most));
  const BackKeyButton pressed = co_await AnswerOf(builder.BuildOnWindow());
  if (pressed == BackKeyButton::Negative) co_return 0;
  co_return pressed == BackKeyButton::Neutral ? most : 1;
}

}  // namespace ui
