// A texture that cameras draw into. Its pixels are those of the last Camera::Render(), and transparent before.

#pragma once

#include "engine/graphics/bitmap.h"

namespace engine {

struct RenderTexture : Bitmap {
  using Bitmap::Bitmap;
};
using RenderTexturePtr = std::shared_ptr<RenderTexture>;

}  // namespace engine
