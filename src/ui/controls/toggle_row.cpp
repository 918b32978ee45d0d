#include "ui/controls/toggle_row.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/toggle.h"

namespace ui {

// For all that would hear of a click on the switch, its sound too.
void ToggleRow::OnPointerClick(engine::PointerEvent& event) {
  auto* const toggle = Object().GetInChildren<engine::Toggle>();
  if (!toggle || !toggle->IsUsable()) return;
  for (engine::Component* const component : toggle->Object().Components()) {
    auto* const handler = dynamic_cast<engine::PointerClickHandler*>(component);
    if (handler && component->IsActiveAndEnabled()) handler->OnPointerClick(event);
  }
}

}  // namespace ui
