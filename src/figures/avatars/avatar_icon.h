// Paints an avatar's icon in the colour of its skin.

#pragma once

#include <optional>

#include "engine/graphics/bitmap.h"

namespace figures {

struct AvatarIconMaker {
  // The picture shows the skin in greys, wherever the mask is white. None without the pixels of both.
  static std::optional<engine::Bitmap> Create(const engine::TexturePtr& picture, const engine::TexturePtr& mask,
                                              const engine::Color& skin);
};

}  // namespace figures
