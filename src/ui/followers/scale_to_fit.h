// Reduces its object's scale from the left while the content is wider than the parent.

#pragma once

#include "engine/scene/component.h"

namespace ui {

class ScaleToFit : public engine::Component {
  void Created() override;
  void LateUpdate() override;
};

}  // namespace ui
