// A picture that cameras draw into. Without a drawing device it stays as it was made: clear.

#pragma once

#include <vector>

#include "engine/graphics/texture.h"
#include "engine/values/color.h"

namespace engine {

struct RenderTexture : Texture {
  RenderTexture(std::string name, int width, int height)
      : Texture(std::move(name), width, height), pixels(static_cast<size_t>(width) * static_cast<size_t>(height)) {}

  std::vector<Color32> pixels;  // row by row from the bottom
};
using RenderTexturePtr = std::shared_ptr<RenderTexture>;

}  // namespace engine
