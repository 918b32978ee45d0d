#include "features/economy/gacha/draw/gacha_button_view.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/theme.h"
#include "features/economy/gacha/rules/gacha_helper.h"

namespace economy {

void GachaButtonBalloonView::Play(std::vector<GachaBalloonInfo> messages) {
  cycle.Clear();
  body->Object().SetActive(false);
  if (!messages.empty()) cycle = Cycle(std::move(messages)).Owned();
}

engine::Task<> GachaButtonBalloonView::Cycle(std::vector<GachaBalloonInfo> messages) {
  constexpr double kShownSeconds = 5, kPauseSeconds = 0.5;
  constexpr const char* kColors[] = {"accent", "danger", "rarityHr"};  // by BalloonColor
  for (size_t i = 0;; i = (i + 1) % messages.size()) {
    body->SetColor(engine::ThemeColor(kColors[int(messages[i].color)]));
    message->SetText(messages[i].message);
    body->Object().SetActive(true);
    if (messages.size() == 1) co_return;
    co_await engine::Seconds(kShownSeconds);
    co_await invoker->PlayAnimationForExit();
    body->Object().SetActive(false);
    co_await engine::Seconds(kPauseSeconds);
  }
}

void GachaButtonView::Show(const std::optional<GachaButtonState>& state) {
  Object().SetActive(state.has_value());
  balloon->Play(state ? state->balloons : std::vector<GachaBalloonInfo>());
  if (!state) return;

  paymentType = state->paymentType;
  number->SetText(app::Term("Gacha/DrawTimes", state->num));
  stepText->Object().SetActive(state->maxStep > 1);
  stepText->SetText(app::Term("Gacha/Step", state->currentStep, state->maxStep));
  badge->SetActive(state->hasBadge);
  SetInteractable(state->isInteractable);
  ShowPrice(*state);
}

void GachaButtonView::ShowPrice(const GachaButtonState& state) {
  const bool isFree = state.price == 0 && !state.advertisement;
  const bool isTicket = state.paymentType == GachaPaymentType::Ticket;
  ticketIcon->Object().SetActive(!isFree && isTicket);
  currencyIcon->Object().SetActive(!isFree && !isTicket);
  if (isFree) return priceText->SetText(app::Term("Shop/FreePurchase"));

  if (isTicket)
    ticketIcon->SetAssetPath(assets::AssetPath(std::to_string(state.iconId)));
  else
    currencyIcon->SetSprite(assets::ResourceContext::Instance().CurrencyIcon(GachaHelper::ToCurrency(paymentType)));
  priceText->SetText(state.advertisement ? app::Term("Gacha/Video", state.advertisement->ToCountString()).ToString()
                                         : engine::Format("{0:#,0}", state.price));
}

rx::Observable<GachaPaymentType> GachaButtonView::ObserveClicked() const {
  return button->ObserveClick().Select([this](auto) { return paymentType; });
}

}  // namespace economy
