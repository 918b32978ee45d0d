// A picture of a static model, such as a portrait. It is rendered without the GPU for the size at which it is shown,
// like an SVG. Layouts and asset bundles can describe one wherever they describe a texture:
//
//   { "name": "ilva", "size": [448, 448], "middle": [0, 1.4, 0], "width": 1.1, "turn": 18,
//     "backdrop": { "svg": "…" },
//     "model": [ { "primitives": […] }, { "primitives": […], "texture": { "svg": "…" } } ] }
//
// It shows a square around `middle` that is `width` metres wide, with the model turned by `turn` degrees. Without a
// width the whole model is shown.

#pragma once

#include "engine/graphics/bitmap.h"
#include "engine/graphics/primitives.h"

namespace engine {

struct ModelTexture : Texture {
  struct Part {
    std::vector<Primitive> primitives;
    TexturePtr texture = {};  // multiplied with the vertex colours
  };

  ModelTexture(std::string name, int width, int height, const Layout& description);
  // Renders with the light and outlines of the Character shader.
  Bitmap Draw(int pixelWidth, int pixelHeight) const;

  std::vector<Part> parts;
  TexturePtr backdrop;  // transparent if null
  glm::vec3 middle{0};
  float metres = 0, turn = 0;
};

void ReadValue(const Layout& layout, ModelTexture::Part& part);

}  // namespace engine
