/*
 * Displays the state of a switch command. Two independent inputs, the reservation from the model
 * and the position from `SetInFront`, are stored separately and merged in `ShowLabel`, so they may
 * arrive in either order.
 */
#include "features/battle/commands/buttons/command_switch_view.h"

#include "engine/ui/button.h"
#include "features/battle/state/rules/commands/button_models.h"
#include "ui/visibility/view_thinner.h"

namespace battle {

CommandSwitchView::CommandSwitchView() = default;
CommandSwitchView::~CommandSwitchView() = default;

void CommandSwitchView::BindTo(const SwitchModel& model, rx::CompositeDisposable& bindings) {
  bindings << model.ObserveEnable().Subscribe([this](rx::Unit) { Show(true, false); });
  bindings << model.ObserveDisable().Subscribe([this](rx::Unit) { Show(false, false); });
  bindings << model.ObserveReserve().Subscribe([this](rx::Unit) { Show(true, true); });
  // The frame reacts to a reservation by anybody, independently of this button's own one.
  bindings << model.ObserveWhoReserve().Subscribe([this](bool anybody) { reserveFrame->SetActive(anybody); });
}

void CommandSwitchView::SetInFront(bool isInFront) {
  inFront = isInFront;
  ShowLabel();
}

rx::Observable<rx::Unit> CommandSwitchView::ObserveClick() const { return button->ObserveClick(); }

void CommandSwitchView::Show(bool isEnabled, bool isReserved) {
  // A reserved button can't be clicked again, but it isn't thinned, which sets it apart from a
  // disabled one.
  button->SetInteractable(isEnabled && !isReserved);
  thinner->SetThin(!isEnabled);
  reserved = isReserved;
  ShowLabel();
}

// Exactly one of the three objects is active, and the reservation takes precedence over the
// position.
void CommandSwitchView::ShowLabel() {
  reserveIcon->SetActive(reserved.Value());
  frontLabel->SetActive(!reserved.Value() && inFront);
  switchLabel->SetActive(!reserved.Value() && !inFront);
}

}  // namespace battle
