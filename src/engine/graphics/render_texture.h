// A picture that cameras draw into. Its pixels are those of the last Camera::Render(); at first they are clear.

#pragma once

#include "engine/graphics/bitmap.h"

namespace engine {

struct RenderTexture : Bitmap {
  using Bitmap::Bitmap;
};
using RenderTexturePtr = std::shared_ptr<RenderTexture>;

}  // namespace engine
