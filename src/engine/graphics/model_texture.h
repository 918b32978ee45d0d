// A picture of a model that stands still, such as a portrait. Like an SVG it is drawn for the size at which it is
// shown, and needs no GPU. Whatever describes a texture may have one, in layouts and in asset bundles:
//
//   { "name": "ilva", "size": [448, 448], "middle": [0, 1.4, 0], "width": 1.1, "turn": 18,
//     "backdrop": { "svg": "…" },
//     "model": [ { "primitives": […] }, { "primitives": […], "texture": { "svg": "…" } } ] }
//
// It shows a square around `middle`, `width` metres wide and from `turn` degrees to the side. Without a width the whole
// model fits in.

#pragma once

#include "engine/graphics/bitmap.h"
#include "engine/graphics/primitives.h"

namespace engine {

struct ModelTexture : Texture {
  struct Part {
    std::vector<Primitive> primitives;
    TexturePtr texture = {};  // multiplied with their colours
  };

  ModelTexture(std::string name, int width, int height, const Layout& description);
  // Lit and outlined like models of the Character shader.
  Bitmap Draw(int pixelWidth, int pixelHeight) const;

  std::vector<Part> parts;
  TexturePtr backdrop;  // clear without one
  glm::vec3 middle{0};
  float metres = 0, turn = 0;
};

void ReadValue(const Layout& layout, ModelTexture::Part& part);

}  // namespace engine
