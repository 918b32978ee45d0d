// Paints the textures of an avatar's parts into one, so that the avatar is one draw call.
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

// Wherever a part's texture has this colour, the avatar's skin shows.
inline constexpr engine::Color32 kSkinKey{255, 0, 255, 255};

struct AtlasPart {
  EquipmentType type;
  engine::TexturePtr texture;  // null paints the area black
};

struct AvatarAtlasMaker {
  // In shares of the atlas, from its lower left corner.
  static engine::Rect AreaOf(EquipmentType type);

  static engine::Bitmap Combine(std::span<const AtlasPart> parts, const engine::Color& skin, int side);

  // A part's texture coordinate in the atlas. A negative one repeats the texture and stays negative.
  static glm::vec2 Remap(const glm::vec2& uv, const engine::Rect& area);
};

}  // namespace figures
