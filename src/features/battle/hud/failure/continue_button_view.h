// The paid and the free continue button, and the message that explains them.

#pragma once

#include "features/battle/hud/hud_widget.h"
#include "ui/buttons/buttons.h"

namespace battle {

class ContinueModel;

class ContinueButtonView : public HudWidget {
 public:
  void Setup(const ContinueModel& value);  // must live as long as the offer can be shown
  void SetInteractable(bool value);
  void Refresh();
  bool IsOffered() const { return Object().IsActive(); }
  rx::Observable<rx::Unit> OnClickContinue() const;

 private:
  std::string Message() const;
  void RefreshInteractable();

  engine::Ref<ui::CommonButtonCurrencyView> currencyButton{this, "currencyButton"};
  engine::Ref<engine::Button> freeContinueButton{this, "freeContinueButton"};
  engine::Ref<engine::Text> remainCount{this, "remainCount"};
  engine::Ref<engine::Text> message{this, "message"};
  const ContinueModel* model = nullptr;
  bool continueInteractable = false;
};

}  // namespace battle
