// Blurs everything that is drawn behind its object.

#pragma once

#include "engine/scene/component.h"

namespace engine {

class BackgroundBlur : public Component {
 public:
  float amount = 0;  // 0 to 1
};

}  // namespace engine
