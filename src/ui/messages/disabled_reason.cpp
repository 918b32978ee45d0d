#include "ui/messages/disabled_reason.h"

#include "app/text/localized_format_string.h"
#include "ui/messages/general_message.h"

namespace ui {

void DisabledReason::OnPointerDown(engine::PointerEvent& event) {
  wasDisabled = !control->IsInteractable();
  // While the input is locked, the control isn't there for pointers. This is, but a press that began then is no click.
  if (!control->IsEnabled()) event.eligibleForClick = false;
}

// A click that was heard may have disabled the control just now.
void DisabledReason::OnPointerClick(engine::PointerEvent&) {
  if (wasDisabled && !control->IsInteractable()) GeneralMessage::Instance().PostFront(app::Term(term.Get()));
}

}  // namespace ui
