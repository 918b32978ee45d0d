// Paints an avatar's icon with its skin colour.

#pragma once

#include <optional>

#include "engine/graphics/bitmap.h"

namespace figures {

struct AvatarIconMaker {
  // The picture shows the skin in grey where the mask is white. None unless both have pixels.
  static std::optional<engine::Bitmap> Create(const engine::TexturePtr& picture, const engine::TexturePtr& mask,
                                              const engine::Color& skin);
};

}  // namespace figures
