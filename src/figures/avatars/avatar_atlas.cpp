/*
 * Paints the parts of an avatar into one square bitmap and moves their texture coordinates to
 * match. Combine and the callers of Remap must both take a part's area from AreaOf, or the meshes
 * would show the wrong pixels.
 */
#include "figures/avatars/avatar_atlas.h"

#include <glm/common.hpp>

#include "engine/errors.h"
#include "engine/graphics/image_file.h"

namespace figures {

engine::Rect AvatarAtlasMaker::AreaOf(EquipmentType type) {
  using enum EquipmentType;
  // Face and Head share an area, so if both have a picture, the later one in the list given to
  // Combine covers the other.
  static constexpr std::pair<EquipmentType, engine::Rect> kAreas[] = {{Face, {0, 0, 0.5f, 0.5f}},
                                                                      {Head, {0, 0, 0.5f, 0.5f}},
                                                                      {Hair, {0.25f, 0.75f, 0.25f, 0.25f}},
                                                                      {Helmet, {0.25f, 0.5f, 0.25f, 0.25f}},
                                                                      {Weapon, {0, 0.5f, 0.25f, 0.5f}},
                                                                      {UpperBody, {0.5f, 0.5f, 0.5f, 0.5f}},
                                                                      {LowerBody, {0.5f, 0.25f, 0.5f, 0.25f}},
                                                                      {Device, {0.5f, 0, 0.5f, 0.25f}}};
  for (const auto& [kind, area] : kAreas) {
    if (kind == type) return area;
  }
  throw engine::ArgumentOutOfRange("type");
}

engine::Bitmap AvatarAtlasMaker::Combine(std::span<const AtlasPart> parts, const engine::Color& skin, int side) {
  engine::Bitmap atlas("AvatarAtlas", side, side, engine::kBlack.ToBytes());
  const engine::Color32 skinBytes = skin.WithAlpha(1).ToBytes();
  for (const auto& [type, texture] : parts) {
    const engine::Rect area = AreaOf(type);
    // With a side of 1024, the helmet gets the corner (256, 512) and a size of 256 x 256. The
    // conversion cuts off fractions, so a side divisible by 4 keeps the borders exact.
    const glm::ivec2 corner = area.Min() * float(side), size = area.Size() * float(side);
    const auto picture = texture ? engine::Rasterize(*texture, size.x, size.y) : std::nullopt;
    if (!picture) continue;
    for (int y = 0; y < size.y; ++y) {
      const engine::Color32* const row = &picture->At(0, y);
      // Only pixels equal to the key in all four channels change; blended shades are copied as
      // they are.
      std::replace_copy(row, row + size.x, &atlas.At(corner.x, corner.y + y), kSkinKey, skinBytes);
    }
  }
  return atlas;
}

glm::vec2 AvatarAtlasMaker::Remap(const glm::vec2& uv, const engine::Rect& area) {
  // Values above 1 stop at the area's edge instead of reaching into a neighbour: (1.5, 0.5) on a
  // weapon becomes (0.25, 0.75).
  if (uv.x >= 0 && uv.y >= 0) return area.Min() + area.Size() * glm::min(uv, 1.f);
  // Subtracting 1 keeps the sign without losing the place, as the fraction stays the same: -0.25
  // on a weapon's x axis wraps to 0.75, lands at 0.1875 and is stored as -0.8125.
  return area.Min() + area.Size() * glm::fract(uv) - glm::vec2(glm::lessThan(uv, glm::vec2(0)));
}

}  // namespace figures
