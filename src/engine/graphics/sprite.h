// A part of a texture, with borders that keep their size when the sprite is stretched (nine-slice).

#pragma once

#include "engine/graphics/texture.h"
#include "engine/values/rect.h"

namespace engine {

// The widths of the borders in pixels.
struct Border {
  float left = 0, bottom = 0, right = 0, top = 0;
  bool operator==(const Border&) const = default;
  bool IsEmpty() const { return *this == Border(); }
};

struct Sprite {
  std::string name;
  TexturePtr texture;
  Rect rect;  // in pixels of the texture
  Border border;

  // Creates a sprite of the whole texture.
  static std::shared_ptr<const Sprite> Of(TexturePtr texture, Border border = {}) {
    const Rect rect{0, 0, float(texture->width), float(texture->height)};
    return std::make_shared<Sprite>(Sprite{texture->name, texture, rect, border});
  }
};

using SpritePtr = std::shared_ptr<const Sprite>;

}  // namespace engine
