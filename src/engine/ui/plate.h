// The background of a panel or button: a rectangle with round corners, a gradient and a fine edge.
//
//   { "@type": "Plate", "color": [0.2, 0.3, 0.5], "radius": 20 }

#pragma once

#include "engine/ui/graphic.h"

namespace engine {

struct PlateLook {
  float radius = 14;
  float shade = 0.8f;  // brightness of the bottom relative to the top
  engine::Color edge{1, 1, 1, 0.25f};
  float edgeWidth = 2;
};
void AddPlate(UiMesh& mesh, const Rect& place, const Color& color, const PlateLook& look = {});

class Plate : public Graphic {
 public:
  Plate() { SetColor({0.1f, 0.12f, 0.26f, 0.97f}); }

 protected:
  void BuildMesh(UiMesh& mesh, const Rect& place) const override {
    AddPlate(mesh, place, Color(), {radius, shade, edge, edgeWidth});
  }

 private:
  Setting<float> radius{this, "radius", PlateLook().radius};
  Setting<float> shade{this, "shade", PlateLook().shade};
  Setting<engine::Color> edge{this, "edge", PlateLook().edge};
  Setting<float> edgeWidth{this, "edgeWidth", PlateLook().edgeWidth};
};

}  // namespace engine
