// A texture that code paints. The GPU's copy is usually its only one, so that its pixels don't take memory twice.

#pragma once

#include <functional>
#include <optional>
#include <utility>

#include "engine/graphics/bitmap.h"

namespace engine {

class PaintedTexture : public Texture {
 public:
  using Painting = std::function<Bitmap()>;

  // Paints at once, so that drawing needn't wait for it.
  explicit PaintedTexture(Painting paint) : PaintedTexture(paint(), paint) {}

  // Gives the pixels away. Whoever asks again, such as a second painter, has them painted anew.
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
