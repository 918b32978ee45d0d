// The bobbing arrow of tutorials and hints. Its tip is its object's origin; unrotated it points down.

#pragma once

#include "engine/ui/anchor.h"
#include "engine/ui/widget.h"

namespace engine {
class Image;
}

namespace ui {

class ScreenPointer : public engine::Widget {
 public:
  ScreenPointer();
  ~ScreenPointer() override;

  // Shows it at that point of the target's outline, pointing inwards.
  void SetTransformAndAnchor(const engine::RectTransform& target, engine::Anchor anchor);
  void Hide();

 private:
  void Update() override;

  engine::Ref<engine::Image> arrow{this, "arrow"};
  double shownSeconds = 0;
};

}  // namespace ui
