/*
 * Multiplies the grey skin areas of a picture by a skin colour, pixel by pixel, as strongly as a
 * mask says.
 */
#include "figures/avatars/avatar_icon.h"

#include <cmath>

#include "engine/graphics/image_file.h"

namespace figures {
namespace {

// Blends between the grey and its product with the skin: grey 200 and skin 0.5 give 100 for share
// 255, 180 for share 51 and 200 for share 0.
uint8_t Tint(uint8_t grey, float skin, uint8_t share) {
  const float tinted = static_cast<float>(grey) * skin;
  return static_cast<uint8_t>(
      std::lround(std::lerp(static_cast<float>(grey), tinted, static_cast<float>(share) / 255)));
}

}  // namespace

std::optional<engine::Bitmap> AvatarIconMaker::Create(const engine::TexturePtr& picture, const engine::TexturePtr& mask,
                                                      const engine::Color& skin) {
  if (!picture || !mask) return std::nullopt;
  auto icon = engine::Rasterize(*picture, picture->width, picture->height);
  // The mask is rasterized at the picture's size, so that one index means the same spot in both.
  const auto areas = engine::Rasterize(*mask, picture->width, picture->height);
  if (!icon || !areas) return std::nullopt;
  for (size_t i = 0; i < icon->pixels.size(); ++i) {
    engine::Color32& pixel = icon->pixels[i];
    const uint8_t share = areas->pixels[i].r;
    pixel = {Tint(pixel.r, skin.r, share), Tint(pixel.g, skin.g, share), Tint(pixel.b, skin.b, share), pixel.a};
  }
  return icon;
}

}  // namespace figures
