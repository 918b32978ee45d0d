// Carries the tint of a control over to the graphics below it, so that icons and labels darken with their button.
// Controls among them keep their own tint, and what is below them.

#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {

class Graphic;

class ColorTintTransmitter : public Component {
 protected:
  void Created() override;
  void Update() override;

 private:
  Weak<Graphic> source;
  std::vector<Weak<Graphic>> targets;  // those that were active when it was created
};

}  // namespace engine
