#include "features/battle/hud/failure/continue_button_view.h"

#include "app/currency.h"
#include "app/text/localized_format_string.h"
#include "engine/ui/theme.h"
#include "features/battle/flow/rules/continue_model.h"

namespace battle {

void ContinueButtonView::Setup(const ContinueModel& value) {
  model = &value;
  currencyButton->SetCurrencyType(static_cast<uint32_t>(app::Currency::RedOrb));
  currencyButton->SetPrice(value.ContinuePrice());
}

void ContinueButtonView::SetInteractable(bool value) {
  continueInteractable = value;
  RefreshInteractable();
}

void ContinueButtonView::Refresh() {
  SetActive(model && model->ShowContinue());
  if (!Object().IsActive()) return;

  currencyButton->Object().SetActive(!model->CanUseFree());
  currencyButton->SetTextColor(engine::ThemeColor(model->CanConsumable() ? "white" : "bad"));
  freeContinueButton->Object().SetActive(model->CanUseFree());
  remainCount->SetText(app::Term("Battle/LabelRemainFreeContinue", model->FreeRemain()));
  message->SetText(Message());
  RefreshInteractable();
}

std::string ContinueButtonView::Message() const {
  const ContinueCount& count = model->Count();
  if (!count.CanContinue()) return app::Term("Battle/ContinueOverCount");
  if (!model->CanUseFree() && !model->CanConsumable()) return app::Term("Battle/ContinueLackOrb");
  if (count.IsLimit()) return app::Term("Battle/ContinueRemainCount", count.Remain());
  return "";
}

void ContinueButtonView::RefreshInteractable() {
  const bool usable = continueInteractable && model && model->CanContinue();
  currencyButton->SetInteractable(usable);
  freeContinueButton->SetInteractable(usable);
}

rx::Observable<rx::Unit> ContinueButtonView::OnClickContinue() const {
  return currencyButton->ObserveClick().Merge(freeContinueButton->ObserveClick());
}

}  // namespace battle
