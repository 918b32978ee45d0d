// A component that needs a rectangle: its object gets one with it.

#pragma once

#include "engine/scene/component.h"

namespace engine {

class RectTransform;

class Widget : public Component {
 public:
  RectTransform& Rectangle() const;

 protected:
  void Attached(bool isCopy) override;
};

}  // namespace engine
