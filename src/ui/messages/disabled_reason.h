// Beside a control: says why it can't be used when it is touched all the same.
//
//   "@components": [ { "@type": "DisabledReason", "term": "Gvg/ErrorPermission" } ]

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"

namespace ui {

class DisabledReason : public engine::Component, public engine::PointerClickHandler {
 public:
  void OnPointerClick(engine::PointerEvent&) override;

 private:
  engine::Setting<std::string> term{this, "term"};
};

}  // namespace ui
