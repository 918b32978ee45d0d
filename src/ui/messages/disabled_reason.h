// Explains why a disabled control can't be used when the player touches it. It is on the control's object:
//
//   "@components": [ { "@type": "DisabledReason", "term": "Gvg/ErrorPermission" } ]

#pragma once

#include "engine/ui/selectable.h"

namespace ui {

class DisabledReason : public engine::Component, public engine::PointerDownHandler, public engine::PointerClickHandler {
 public:
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent&) override;

 private:
  engine::Ref<engine::Selectable> control{this, "control", engine::OnSelf};
  engine::Setting<std::string> term{this, "term"};
  bool wasDisabled = false;
};

}  // namespace ui
