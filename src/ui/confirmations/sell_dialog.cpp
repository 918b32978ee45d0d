#include "ui/confirmations/sell_dialog.h"

#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace ui {

ConfirmSellDialogView::ConfirmSellDialogView() = default;
ConfirmSellDialogView::~ConfirmSellDialogView() = default;

void ConfirmSellDialogView::Show(const Content& content) {
  bodyText->SetText(content.body);
  attentionRoot->SetActive(!content.attentionBody.empty());
  attentionText->SetText(content.attentionBody);
  currencyQuantityText->SetText(engine::Format("{0:#,0}", content.quantity));
  if (content.currency == app::Currency::None) return;
  currencyIconImage->SetSprite(assets::ResourceContext::Instance().CurrencyIcon(content.currency));
  currencyNameText->SetText(app::CurrencyName(content.currency));
}

std::optional<InBuildSe> ConfirmSellDialogView::SoundOf(BackKeyButton button) const {
  return button == BackKeyButton::Positive ? std::optional(InBuildSe::Sell) : std::nullopt;
}

}  // namespace ui
