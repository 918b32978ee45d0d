#include "engine/ui/color_tint_transmitter.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/graphic.h"
#include "engine/ui/selectable.h"

namespace engine {

void ColorTintTransmitter::Created() {
  auto* const control = Object().Get<Selectable>();
  if (!control) return;
  source = control->TargetGraphic();
  for (auto* const graphic : Object().GetAllInChildren<Graphic>(SceneObject::Which::ActiveOnly)) {
    if (source != graphic && graphic->Object().GetInParents<Selectable>() == control) targets.push_back(graphic);
  }
}

void ColorTintTransmitter::LateUpdate() {
  if (!source) return;
  for (const auto& target : targets) {
    if (target) target->SetTint(source->Tint());
  }
}

}  // namespace engine
