#include "features/economy/gacha/dialogs/gacha_step_selection_view.h"

#include "app/text/localized_format_string.h"

namespace economy {

void GachaStepSelectionView::Connect(uint32_t step, uint32_t maxStep) {
  currentStep = step > maxStep ? 1 : step;
  subscriptions << ObserveStepChanged().Subscribe(
      [this, maxStep](uint32_t shown) { stepText->SetText(app::Term("Gacha/Step", shown, maxStep)); });
  subscriptions << stepUpPreviousButton->ObserveClick().Subscribe(
      [this, maxStep](auto) { currentStep = CurrentStep() == 1 ? maxStep : CurrentStep() - 1; });
  subscriptions << stepUpNextButton->ObserveClick().Subscribe(
      [this, maxStep](auto) { currentStep = CurrentStep() % maxStep + 1; });
}

}  // namespace economy
