// A picture of geometric shapes, described in text and sharp at any size. Layouts and asset bundles can describe one
// wherever they describe a texture. Points are counted from the lower left corner, and shapes have a gradient of two
// colours:
//
//   { "name": "dusk", "size": [1920, 1080], "shapes": [
//     { "ridge": [[0, 300], [900, 420], [1920, 280]], "down": 0, "colors": [[0.3, 0.3, 0.5], [0.1, 0.1, 0.2]] },
//     { "glow": [1500, 800], "radius": 200, "colors": [[1, 0.9, 0.7, 0.8], [1, 0.9, 0.7, 0]] },
//     { "disc": [1500, 800], "radius": 60, "colors": [[1, 1, 0.9], [1, 0.9, 0.8]] },
//     { "line": [[100, 100], [300, 100]], "width": 4, "colors": [[1, 1, 1]] },
//     { "text": "Good night", "at": [960, 100], "size": 40, "colors": [[1, 1, 1]] } ] }
//
// A ridge is filled down to a height; its points go from left to right, and back only below overhangs. Texts are drawn
// in front of all other shapes.

#pragma once

#include "engine/graphics/texture.h"
#include "engine/ui/colored_mesh.h"

namespace engine {

class Layout;

struct DrawnTexture : Texture {
  DrawnTexture(std::string name, int width, int height, const Layout& shapes);

  std::vector<ColoredPoint> triangles;  // three corners each, in pixels
  struct Caption {
    std::string text;
    glm::vec2 middle;
    int size;
    Color color;
  };
  std::vector<Caption> captions;
};

}  // namespace engine
