// The buttons for a paid and a free continue, with an explanation.

#pragma once

#include "features/battle/hud/hud_widget.h"
#include "ui/buttons/buttons.h"

namespace battle {

class ContinueModel;

class ContinueButtonView : public HudWidget {
 public:
  void Setup(const ContinueModel& value);  // `value` must outlive the view's use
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
