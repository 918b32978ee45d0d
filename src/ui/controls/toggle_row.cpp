#include "ui/controls/toggle_row.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/toggle.h"

namespace ui {

// Forwards the click as a pointer event, so that all handlers of the toggle receive it, such as its sound.
void ToggleRow::OnPointerClick(engine::PointerEvent& event) {
  auto* const toggle = Object().GetInChildren<engine::Toggle>();
  if (!toggle || !toggle->IsUsable()) return;
  for (engine::Component* const component : toggle->Object().Components()) {
    auto* const handler = dynamic_cast<engine::PointerClickHandler*>(component);
    if (handler && component->IsActiveAndEnabled()) handler->OnPointerClick(event);
  }
}

}  // namespace ui
