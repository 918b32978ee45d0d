// Makes the whole row of a switch tappable, its name too. It needs a graphic that takes touches, such as the row's
// plate:
//
//   { "@style": "row", "@components": [ { "@type": "ToggleRow" } ], "@row": [ "label", { "@part": "toggle" } ] }

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace ui {

class ToggleRow : public engine::Component, public engine::PointerClickHandler {
 public:
  void OnPointerClick(engine::PointerEvent& event) override;
};

}  // namespace ui
