// A texture whose pixels are in memory.

#pragma once

#include <vector>

#include "engine/graphics/texture.h"
#include "engine/values/color.h"

namespace engine {

struct Bitmap : Texture {
  Bitmap(std::string name, int width, int height, Color32 fill = {})
      : Texture(std::move(name), width, height), pixels(size_t(width) * size_t(height), fill) {}

  // From the lower left corner.
  Color32& At(int x, int y) { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
  const Color32& At(int x, int y) const { return pixels[size_t(y) * size_t(width) + size_t(x)]; }

  std::vector<Color32> pixels;  // row by row from the bottom, with straight alpha
  uint32_t revision = 0;        // count it up after changing pixels that may have been drawn
};

}  // namespace engine
