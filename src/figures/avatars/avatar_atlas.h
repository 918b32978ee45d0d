// Combines the textures of an avatar's parts into one, so that an avatar needs a single draw call:
//
//   +--------+--------+-----------------+
//   |        | hair   |                 |
//   | weapon +--------+   upper body    |
//   |        | helmet |                 |
//   +--------+--------+-----------------+
//   |                 |   lower body    |
//   |      face       +-----------------+
//   |                 |     device      |
//   +-----------------+-----------------+

#pragma once

#include <span>

#include "engine/graphics/bitmap.h"
#include "engine/values/rect.h"
#include "figures/avatars/equipment_type.h"

namespace figures {

// The avatar's skin colour replaces this colour in the textures of parts.
inline constexpr engine::Color32 kSkinKey{255, 0, 255, 255};

struct AtlasPart {
  EquipmentType type;
  engine::TexturePtr texture;  // null fills the area with black
};

struct AvatarAtlasMaker {
  // Returns a part's area in relative coordinates from the lower left corner.
  static engine::Rect AreaOf(EquipmentType type);

  static engine::Bitmap Combine(std::span<const AtlasPart> parts, const engine::Color& skin, int side);

  // Converts a part's texture coordinate to the atlas. A negative one repeats the texture and stays negative.
  static glm::vec2 Remap(const glm::vec2& uv, const engine::Rect& area);
};

}  // namespace figures
