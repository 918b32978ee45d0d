/*
 * Keeps the price, the look and the pressable state of the button in step with what the player
 * owns. The setters here store their value and then call Refresh, and so does every change of the
 * stored data. Once a video is set, its remaining count decides in place of the price whether the
 * player can pay.
 */
#include "features/items/blacksmith/parts/decision_button.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "master/queries/boosts.h"
#include "pmaster/passive_skill.pb.h"

namespace items {

using app::StoredContext;

void DecisionButton::Started() {
  subscriptions << StoredContext::Instance().ObserveStoredDataDelta().Subscribe([this](const auto&) {
    // A notice that arrives after the button is destroyed must not reach Refresh, which touches
    // its child views.
    if (!IsDestroyed()) Refresh();
  });
}

void DecisionButton::SetBoostSource(BoostSource source) {
  boostSource = source;
  Refresh();
}

void DecisionButton::SetDodoCost(uint32_t cost, bool invalidZero) {
  listPrice = cost;
  hidesZero = invalidZero;
  Refresh();
}

void DecisionButton::SetAdvertisement(const economy::Advertisement& video, bool isFullText) {
  advertisement = video;
  Object().SetActive(video.IsValid());
  currencyIcon->SetActive(false);
  priceText->SetText(isFullText ? app::Term("WatchAdsRremainingTimes", video.GetCurrentCount(), video.GetMaxCount())
                                : app::Term("NumberOfRemainingTimes", video.GetCurrentCount(), video.GetMaxCount()));
  Refresh();
}

void DecisionButton::SetReady(bool value) {
  isReady = value;
  Refresh();
}

void DecisionButton::Reset() {
  isReady = false;
  // Also calls Refresh, so the cleared readiness takes effect together with the price, which now
  // reads "-".
  SetDodoCost(0, true);
}

uint32_t DecisionButton::NeedDodoCost() const {
  // A list price of 0 stays 0 without asking the campaigns.
  return listPrice == 0 ? 0 : master::BoostMaster::GetBoostValue(StoredContext::Instance(), boostSource, listPrice);
}

bool DecisionButton::IsDodoCost() const {
  if (advertisement) return advertisement->GetRemainingCount() > 0;
  // Holding exactly the price is enough: 500 coins pay a price of 500, 499 don't.
  return app::HeldQuantity(StoredContext::Instance(), currency) >= NeedDodoCost();
}

ui::PriceQuestion DecisionButton::Confirmation(std::string body) const {
  return {.body = std::move(body),
          .payment = {.currency = currency, .price = NeedDodoCost()},
          .boostCampaign = boostSource};
}

rx::Observable<rx::Unit> DecisionButton::OnActiveButtonObservable() const {
  // Both conditions are tested again at the click, whatever the last Refresh found.
  return ObserveClick().Where([this](auto) { return isReady && IsDodoCost(); });
}

void DecisionButton::Refresh() {
  SetInteractable(isReady && IsDodoCost());
  const auto campaigns = master::BoostMaster::GetBoosts(StoredContext::Instance(), boostSource);
  boostCampaignRoot->SetShow(!campaigns.empty());
  if (!campaigns.empty()) boostCampaignRoot->SetValueByRate(campaigns.front()->op_value());
  // SetAdvertisement has put the video count into the price text, which the lines below would
  // overwrite.
  if (advertisement) return;
  priceText->SetText(hidesZero && NeedDodoCost() == 0 ? "-" : app::ToCommaString(NeedDodoCost()));
  priceText->SetColor(engine::ThemeColor(IsDodoCost() ? "heading" : "bad"));
}

}  // namespace items
