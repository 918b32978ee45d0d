#include "ui/adapters/ui_behaviour_adapter.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"

namespace ui {

UIBehaviourAdapter::UIBehaviourAdapter(engine::Component* behaviour) {
  if (!behaviour) return;
  auto* const own = dynamic_cast<engine::Selectable*>(behaviour);
  control = own ? own : behaviour->Object().Get<engine::Button>();
  hasControl = static_cast<bool>(control);
  handler = behaviour->Object().GetOrAdd<PointerHandler>();
}

rx::Observable<rx::Unit> UIBehaviourAdapter::Observe(rx::Observable<rx::Unit> (PointerHandler::*kind)() const) const {
  if (!handler) return {};
  return ((*handler).*kind)().Where([control = control, hasControl = hasControl](auto) {
    return !hasControl || (control && control->IsEnabled() && control->IsInteractable());
  });
}

}  // namespace ui
