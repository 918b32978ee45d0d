// The base class of components that need a rectangle. Adding one gives its object a RectTransform.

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
