// The fog over everything that the own side doesn't see.

#pragma once

#include "engine/graphics/bitmap.h"
#include "engine/graphics/renderer.h"
#include "features/gvg/field/rules/sight.h"

namespace gvg {

class FogManager : public engine::Component {
 private:
  void Created() override;
  void Update() override;
  void Paint();

  engine::Ref<engine::MeshRenderer> overlay{this, "overlay"};
  std::shared_ptr<engine::Bitmap> fog;
  std::vector<engine::Color32> clouds;  // the fog where nobody sees anything
  std::vector<ViewCircle> views;        // as painted
  double nextPaint = 0;
};

}  // namespace gvg
