// A texture with its pixels in memory.

#pragma once

#include <vector>

#include "engine/graphics/texture.h"
#include "engine/values/color.h"

namespace engine {

struct Bitmap : Texture {
  Bitmap(std::string name, int width, int height, Color32 fill = {})
      : Texture(std::move(name), width, height), pixels(size_t(width) * size_t(height), fill) {}

  // Counts from the lower left corner.
  Color32& At(int x, int y) { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
  const Color32& At(int x, int y) const { return pixels[size_t(y) * size_t(width) + size_t(x)]; }

  std::vector<Color32> pixels;  // row by row from the bottom, alpha not premultiplied
  uint32_t revision = 0;        // increment it after changing pixels that may have been drawn
};

}  // namespace engine
