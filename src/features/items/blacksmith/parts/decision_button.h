// The button that ends every operation. It shows the price in coins, or the videos left that may pay instead, and can
// be pressed only when the screen is ready and the player can pay.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/economy/passes/rules/advertisement.h"
#include "proto/enum_battle.pb.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/values/value_views.h"

namespace items {

class DecisionButton : public engine::Button {
 public:
  using BoostSource = proto::BoostSourceMain::Enum;

  void SetLabel(std::string text) { label->SetText(std::move(text)); }
  // The campaigns of this source lower every price that is set from now on.
  void SetBoostSource(BoostSource source);
  // Prices are in red orbs from now on. Blue orbs may make up for missing ones.
  void PayWithOrbs() { currency = app::Currency::RedOrb; }
  // With `invalidZero` a price of 0 reads "-".
  void SetDodoCost(uint32_t cost, bool invalidZero = false);
  // Shows a video instead of a price. Without a valid video slot the button is hidden.
  void SetAdvertisement(const economy::Advertisement& video, bool isFullText);
  void SetReady(bool value);
  void Reset();

  uint32_t NeedDodoCost() const;  // after campaigns
  bool IsDodoCost() const;        // whether the player can pay
  // The question whether to pay that price.
  ui::PriceQuestion Confirmation(std::string body) const;
  rx::Observable<rx::Unit> OnActiveButtonObservable() const;

 private:
  void Started() override;
  void Refresh();

  engine::Ref<engine::Text> label{this, "label"}, priceText{this, "priceText"};
  engine::Ref<engine::SceneObject> currencyIcon{this, "currencyIcon"};
  engine::Ref<ui::CampaignDiscountFlagView> boostCampaignRoot{this, "boostCampaignRoot"};

  BoostSource boostSource = proto::BoostSourceMain::None;
  app::Currency currency = app::Currency::Dodo;
  uint32_t listPrice = 0;
  bool hidesZero = true, isReady = false;
  std::optional<economy::Advertisement> advertisement;
};

}  // namespace items
