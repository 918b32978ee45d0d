// The moving arrow of tutorials and hints. Its tip is at its object's origin; without a rotation it points down.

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

  // Places the arrow at a point of the target's outline, pointing inwards.
  void SetTransformAndAnchor(const engine::RectTransform& target, engine::Anchor anchor);
  void Hide();

 private:
  void Update() override;

  engine::Ref<engine::Image> arrow{this, "arrow"};
  double shownSeconds = 0;
};

}  // namespace ui
