#include "ui/messages/disabled_reason.h"

#include "app/text/localized_format_string.h"
#include "ui/messages/general_message.h"

namespace ui {

void DisabledReason::OnPointerDown(engine::PointerEvent& event) {
  wasDisabled = !control->IsInteractable();
  // While the input is locked, the control ignores pointers but this component doesn't. A press that begins then isn't
  // a click.
  if (!control->IsEnabled()) event.eligibleForClick = false;
}

// Check the state at the press, as the click itself may have disabled the control.
void DisabledReason::OnPointerClick(engine::PointerEvent&) {
  if (wasDisabled && !control->IsInteractable()) GeneralMessage::Instance().PostFront(app::Term(term.Get()));
}

}  // namespace ui
