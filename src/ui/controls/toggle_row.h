// Makes a toggle react to taps on its whole row, including the label. The row needs a graphic that catches touches,
// such as its plate:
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
