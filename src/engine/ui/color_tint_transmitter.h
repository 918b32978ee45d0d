// Applies a control's tint to the graphics below it, so that icons and labels darken with their button. Nested controls
// and the graphics below them keep their own tint.

#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {

class Graphic;

class ColorTintTransmitter : public Component {
 protected:
  void Created() override;
  void LateUpdate() override;

 private:
  Weak<Graphic> source;
  std::vector<Weak<Graphic>> targets;  // the graphics that were active at its creation
};

}  // namespace engine
