// A draw button, and the balloon over it.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/plate.h"
#include "engine/ui/text.h"
#include "features/economy/gacha/rules/gacha_button_display.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace economy {

// The balloon over a draw button. It shows its messages in turn; a single one stays.
class GachaButtonBalloonView : public engine::Component {
 public:
  void Play(std::vector<GachaBalloonInfo> messages);  // none hides it

 private:
  engine::Task<> Cycle(std::vector<GachaBalloonInfo> messages);

  engine::Ref<engine::Plate> body{this, "body"};
  engine::Ref<ui::TweenInvokerForWindow> invoker{this, "invoker", engine::SameAs{"body"}};
  engine::Ref<engine::Text> message{this, "message"};
  rx::SerialDisposable cycle;
};

class GachaButtonView : public engine::Component {
 public:
  void Show(const std::optional<GachaButtonState>& state);  // none hides it
  void SetInteractable(bool isInteractable) { button->SetInteractable(isInteractable); }
  // Emits the payment type that the button shows.
  rx::Observable<GachaPaymentType> ObserveClicked() const;

 private:
  void ShowPrice(const GachaButtonState& state);

  engine::Ref<GachaButtonBalloonView> balloon{this, "balloon"};
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> number{this, "number"}, priceText{this, "priceText"}, stepText{this, "stepText"};
  engine::Ref<engine::Image> currencyIcon{this, "currencyIcon"};
  engine::Ref<ui::AssetBundleImage> ticketIcon{this, "ticketIcon"};
  engine::Ref<engine::SceneObject> badge{this, "badge"};
  GachaPaymentType paymentType = GachaPaymentType::Orb;
};

}  // namespace economy
