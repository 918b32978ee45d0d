#include "ui/messages/disabled_reason.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/selectable.h"
#include "ui/messages/general_message.h"

namespace ui {

void DisabledReason::OnPointerClick(engine::PointerEvent&) {
  if (!Object().Get<engine::Selectable>()->IsInteractable())
    GeneralMessage::Instance().PostFront(app::Term(term.Get()));
}

}  // namespace ui
