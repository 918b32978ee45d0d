#include "ui/confirmations/currency_dialog.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "assets/resource_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/values/rounding.h"
#include "master/queries/boosts.h"
#include "master/queries/shops.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/user_data.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/shortage.h"

namespace ui {

using app::Currency;
using app::Term;
using engine::Format;
using Action = std::function<void()>;

// ---- the view

ConfirmCurrencyDialogView::ConfirmCurrencyDialogView() = default;
ConfirmCurrencyDialogView::~ConfirmCurrencyDialogView() = default;

void ConfirmCurrencyDialogView::Show(const Content& content) {
  shown.Clear();
  body->SetText(content.body);
  attentionBody->SetText(content.attentionBody);
  attentionBody->Object().SetActive(!content.attentionBody.empty());
  ShowCurrency(content);
  useCurrencyValue->SetText(content.useCurrencyValue);
  positiveValue->SetText(content.value);
  expansionValue->SetText(content.expansionValue);
  shown << master::BoostMaster::ObserveBoostAvailable(app::StoredContext::Instance(), content.boostCampaign)
               .Subscribe([this](const pmaster::Boost* boost) { ShowCampaign(boost); });
}

void ConfirmCurrencyDialogView::ShowCurrency(const Content& content) {
  currency = content.currency;
  const auto show = [this](const engine::SpritePtr& icon) {
    for (const auto* const image : {&currencyIcon, &positiveIcon, &expansionIcon}) {
      (*image)->SetEnabled(icon != nullptr);
      (*image)->SetSprite(icon);
    }
  };
  if (currency != Currency::Item) {
    currencyName->SetText(app::CurrencyName(currency));
    return show(assets::ResourceContext::Instance().CurrencyIcon(currency));
  }
  if (!content.item) throw engine::ArgumentError("Currency type is item. Argument item is required.", "item");
  currencyName->SetText(content.item->name);
  show(nullptr);  // a pooled view still has the icon of its last use
  shown << content.item->loader.Load(content.item->icon)
               .Subscribe([show](const engine::TexturePtr& icon) { show(engine::Sprite::Of(icon)); },
                          engine::LogException);
}

void ConfirmCurrencyDialogView::ShowCampaign(const pmaster::Boost* boost) {
  for (const auto* const flag : {&positiveCampaign, &expansionCampaign}) {
    if (!*flag) continue;
    (*flag)->Object().SetActive(boost != nullptr);
    if (boost) (*flag)->SetText(Format("{0}%", engine::TruncateTo<int>(boost->op_value() * -100)));
  }
}

std::optional<InBuildSe> ConfirmCurrencyDialogView::SoundOf(BackKeyButton button) const {
  if (button == BackKeyButton::Negative) return {};
  const bool isPaid = currency >= Currency::Cash && currency <= Currency::GuildSandMoon;
  return isPaid ? InBuildSe::Pay : InBuildSe::Ok;
}

// ---- whether there is enough

namespace {

std::shared_ptr<BaseDialog> OpenShortage(Currency currency, Action negative) {
  const Shortage& shortage = FindShortage(currency);
  if (!shortage.scene) return OpenOk(shortage.body, std::move(negative));
  const auto jump = [&shortage] { scene::Transition::Jump(shortage.scene, shortage.SceneArg()); };
  if (currency == Currency::YellPoint) negative = {};
  return OpenOkCancel(shortage.body, shortage.jump, jump, std::move(negative));
}

uint64_t HeldQuantity(const CurrencyPayment& payment) {
  const auto& stored = app::StoredContext::Instance();
  const auto type = static_cast<proto::PaymentType::Enum>(payment.currency);
  switch (payment.currency) {
    case Currency::GuildDodo:
    case Currency::GuildSandStar:
    case Currency::GuildSandMoon:
      return payment.guild ? master::GetCurrencyQuantity(*payment.guild, type).value_or(0) : 0;
    case Currency::Item:
      return payment.item ? app::GetItemQuantity(stored, proto::RewardItemCategory::Item, payment.item->id) : 0;
    default:
      return app::GetQuantity(stored, type).value_or(0);
  }
}

// Whether only red and blue orbs together are enough.
bool NeedsBlueOrbs(const CurrencyPayment& payment) {
  if (payment.currency != Currency::RedOrb) return false;
  const auto orbs = app::StoredContext::Instance().Get<proto::Currency>();
  const uint64_t all = uint64_t(orbs->red_orb()) + orbs->free_blue_orb() + orbs->paid_blue_orb();
  return orbs->red_orb() < payment.price && all >= payment.price;
}

rx::Disposable AskPlainly(uint32_t price, Action positive, Action negative) {
  const uint32_t red = app::StoredContext::Instance().Get<proto::Currency>()->red_orb();
  return Owned(OpenOkCancel(Term("Dialog/UseBlueOrb", red, price - red), std::move(positive), std::move(negative)));
}

AskForBlueOrbs& BlueOrbs() {
  static AskForBlueOrbs ask = AskPlainly;
  return ask;
}

}  // namespace

void UseAskForBlueOrbs(AskForBlueOrbs ask) { BlueOrbs() = ask ? std::move(ask) : AskPlainly; }

void ValidateCurrency(const OpenedDialogs& opened, const CurrencyPayment& payment, Action positive, Action negative) {
  const Currency currency = payment.currency;
  if (currency < Currency::Cash || currency > Currency::InteriorCoin) {
    engine::LogError(Format("invalid currency type : {0}", engine::EnumName(currency)));
    opened->push_back(Owned(OpenOk(Term("NeedsNewerVersion"), std::move(negative))));
  } else if (NeedsBlueOrbs(payment)) {
    opened->push_back(BlueOrbs()(payment.price, std::move(positive), std::move(negative)));
  } else if (app::IsCash(currency) || HeldQuantity(payment) >= payment.price) {
    if (positive) positive();
  } else {
    opened->push_back(Owned(OpenShortage(currency, std::move(negative))));
  }
}

// ---- the questions

namespace {

OpenedDialogs OpenConfirmation(const CurrencyConfirmation& confirmation) {
  const auto opened = std::make_shared<std::vector<rx::Disposable>>();
  const CurrencyPayment& payment = confirmation.payment;
  const std::string price =
      payment.price == 0 ? std::string(Term("Shop/FreePurchase")) : Format("{0:#,0}", payment.price);
  const auto pay = [opened, payment, negative = confirmation.negative](const Action& action) {
    return [=] { ValidateCurrency(opened, payment, action, negative); };
  };
  ConfirmCurrencyDialog::Builder builder(confirmation.setup);
  builder
      .SetContent({.body = confirmation.body,
                   .attentionBody = confirmation.attentionBody,
                   .currency = payment.currency,
                   .item = payment.item,
                   .useCurrencyValue = price,
                   .value = price,
                   .expansionValue = price,
                   .boostCampaign = confirmation.boostCampaign})
      .SetPositiveButton(confirmation.positiveText, pay(confirmation.positive))
      .SetNegativeButton(Term("Cancel"), confirmation.negative)
      .SetBackKeyButton(BackKeyButton::Negative)
      .SetShowedAction(confirmation.showed)
      .SetClosedAction(confirmation.closed);
  if (confirmation.expansion) builder.SetNeutralButton(confirmation.expansionText, pay(confirmation.expansion));
  opened->push_back(Owned(builder.BuildOnWindow()));
  return opened;
}

}  // namespace

rx::Disposable ConfirmCurrency(const CurrencyConfirmation& confirmation) {
  return EndTogether(OpenConfirmation(confirmation));
}

engine::Task<bool> ConfirmCurrencyAsync(CurrencyConfirmation confirmation) {
  bool isAgreed = false;
  confirmation.positive = [&isAgreed] { isAgreed = true; };
  const auto opened = OpenConfirmation(confirmation);
  const rx::Guard dialogs(EndTogether(opened));
  co_await engine::Until([&opened] { return std::ranges::all_of(*opened, &rx::Disposable::IsDisposed); });
  co_return isAgreed;
}

std::shared_ptr<ConfirmCurrencyDialog> ConfirmGachaTicket(const CurrencyItem& ticket, uint32_t ticketQuantity,
                                                          uint32_t possessed, Action drawOne, Action drawAll) {
  CurrencyItem shown = ticket;
  shown.name = Term("PossessionCount");
  ConfirmCurrencyDialog::Builder builder;
  builder
      .SetContent({.body = Term("Dialog/GachaPurchaseConfirmByTicket", ticket.name),
                   .currency = Currency::Item,
                   .item = shown,
                   .useCurrencyValue = Format("{0:#,0}", possessed),
                   .value = "1",
                   .expansionValue = Format("{0:#,0}", ticketQuantity)})
      .SetPositiveButton(Term("Dialog/GachaButtonDraw", 1), std::move(drawOne))
      .SetNegativeButton(Term("Cancel"))
      .SetBackKeyButton(BackKeyButton::Negative);
  if (ticketQuantity > 1) builder.SetNeutralButton(Term("Dialog/GachaButtonDraw", ticketQuantity), std::move(drawAll));
  return builder.BuildOnWindow();
}

}  // namespace ui
