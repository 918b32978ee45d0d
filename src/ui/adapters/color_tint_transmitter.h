// Carries the tint of a control over to the graphics below it, so that icons and labels darken with their button.

#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Graphic;
}

namespace ui {

class ColorTintTransmitter : public engine::Component {
 protected:
  void Created() override;
  void Update() override;

 private:
  engine::Weak<engine::Graphic> source;
  std::vector<engine::Weak<engine::Graphic>> targets;  // those that were active when it was created
};

}  // namespace ui
