// Scales its object down, from the left, while its content is wider than its parent.

#pragma once

#include "engine/scene/component.h"

namespace ui {

class ScaleToFit : public engine::Component {
  void Created() override;
  void LateUpdate() override;
};

}  // namespace ui
