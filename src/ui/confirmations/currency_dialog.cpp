#include "ui/confirmations/currency_dialog.h"

#include <cmath>

#include "app/stored_data/stored_context.h"
#include "assets/resource_context.h"
#include "engine/errors.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "master/queries/boosts.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"

namespace ui {

using app::Currency;
using app::Term;
using engine::Format;

// ---- The view.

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
  show(nullptr);  // removes the previous icon of a pooled view
  shown << content.item->loader.Load(content.item->icon)
               .Subscribe([show](const engine::TexturePtr& icon) { show(engine::Sprite::Of(icon)); },
                          engine::LogException);
}

void ConfirmCurrencyDialogView::ShowCampaign(const pmaster::Boost* boost) {
  for (const auto* const flag : {&positiveCampaign, &expansionCampaign}) {
    if (!*flag) continue;
    (*flag)->Object().SetActive(boost != nullptr);
    if (boost) (*flag)->SetText(Format("{0}%", std::lround(boost->op_value() * -100)));
  }
}

std::optional<InBuildSe> ConfirmCurrencyDialogView::SoundOf(BackKeyButton button) const {
  if (button == BackKeyButton::Negative) return {};
  const auto* const row = app::FindCurrency(currency);
  return row && row->hasPaySound ? InBuildSe::Pay : InBuildSe::Ok;
}

}  // namespace ui
