// The fog over the parts of the field that the own side doesn't see.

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
  std::vector<engine::Color32> clouds;  // the fog of a field that nobody sees
  std::vector<ViewCircle> views;        // the views in the painted fog
  double nextPaint = 0;
};

}  // namespace gvg
