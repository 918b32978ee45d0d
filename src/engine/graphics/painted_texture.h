// A texture that code paints. Its pixels are usually only on the GPU, so that they don't take memory twice.

#pragma once

#include <functional>
#include <optional>
#include <utility>

#include "engine/graphics/bitmap.h"

namespace engine {

class PaintedTexture : public Texture {
 public:
  using Painting = std::function<Bitmap()>;

  // Paints at once, so that drawing doesn't wait for it.
  explicit PaintedTexture(Painting paint) : PaintedTexture(paint(), paint) {}

  // Returns the pixels without keeping them. The next call, such as for a second renderer, paints them again.
  Bitmap TakePixels() const {
    auto pixels = std::exchange(ready, std::nullopt);
    return pixels ? *std::move(pixels) : paint();
  }

 private:
  PaintedTexture(Bitmap painted, Painting paint)
      : Texture(painted.name, painted.width, painted.height), paint(std::move(paint)), ready(std::move(painted)) {}

  Painting paint;
  mutable std::optional<Bitmap> ready;
};

}  // namespace engine
