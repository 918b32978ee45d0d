#include "engine/ui/image.h"

#include <algorithm>

#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

// Returns the sprite's part of its texture in texture coordinates.
Rect UVOf(const Sprite* sprite) {
  const auto* const texture = sprite ? sprite->texture.get() : nullptr;
  if (!texture || texture->width <= 0 || texture->height <= 0) return {0, 0, 1, 1};
  const glm::vec2 size(texture->width, texture->height);
  return Rect::Between(sprite->rect.Min() / size, sprite->rect.Max() / size);
}

// Returns the four dividing lines on one axis. Borders that don't fit shrink until they meet.
std::array<float, 4> LinesBetween(float min, float max, float low, float high) {
  const float both = low + high, size = max - min;
  const float scale = both > size && both > 0 ? std::max(0.0f, size) / both : 1;
  return {min, min + low * scale, max - high * scale, max};
}

GridLines Grid(const Rect& area, const Border& border) {
  return {LinesBetween(area.x, area.XMax(), border.left, border.right),
          LinesBetween(area.y, area.YMax(), border.bottom, border.top)};
}

struct FittedQuad {
  Rect place, uv;
};

// `pixels` is the size of the part that `uv` shows. What is cut off is farthest from the `pivot`.
FittedQuad Fitted(ImageFit fit, const Rect& place, const Rect& uv, glm::vec2 pixels, glm::vec2 pivot) {
  if (fit == ImageFit::Stretch || std::min({pixels.x, pixels.y, place.width, place.height}) <= 0) return {place, uv};
  const auto partOf = [](const Rect& whole, glm::vec2 share, glm::vec2 around) {
    const glm::vec2 size = whole.Size() * share, min = whole.Min() + (whole.Size() - size) * around;
    return Rect::Between(min, min + size);
  };
  const glm::vec2 zoom = place.Size() / pixels;
  if (fit == ImageFit::Contain) return {partOf(place, std::min(zoom.x, zoom.y) / zoom, glm::vec2(0.5f)), uv};
  return {place, partOf(uv, zoom / std::max(zoom.x, zoom.y), pivot)};
}

}  // namespace

void Image::SetSprite(SpritePtr value) {
  sprite = std::move(value);
  SetVerticesDirty();
  MarkForLayout(Object());
}

void Image::SetType(ImageType value) {
  type = value;
  SetVerticesDirty();
}

void Image::SetFit(ImageFit value) {
  fit = value;
  SetVerticesDirty();
}

void Image::SetFillCenter(bool value) {
  fillCenter = value;
  SetVerticesDirty();
}

void Image::SetFillAmount(float value) {
  fillAmount = value > 0 ? std::min(value, 1.0f) : 0;
  SetVerticesDirty();
}

void Image::SetNativeSize() {
  if (const auto& shown = Sprite()) Rectangle().SetSize(shown->rect.Size());
}

float Image::PreferredSize(Axis axis) const {
  const auto& shown = Sprite();
  return shown ? shown->rect.Size()[static_cast<int>(axis)] : 0;
}

void Image::BuildMesh(UiMesh& mesh, const Rect& place) const {
  const auto* const shown = Sprite().get();
  const Rect uv = UVOf(shown);
  const Color32 paint = Color().ToBytes();

  if (type == ImageType::Sliced && shown && !shown->border.IsEmpty()) {
    const glm::vec2 share = uv.Size() / shown->rect.Size();
    const Border& pixels = shown->border;
    const Border inTexture{pixels.left * share.x, pixels.bottom * share.y, pixels.right * share.x,
                           pixels.top * share.y};
    return AddNineSlices(mesh, Grid(place, pixels), Grid(uv, inTexture), paint, fillCenter);
  }
  if (type == ImageType::Tiled && shown && shown->rect.width > 0 && shown->rect.height > 0)
    return AddQuad(mesh, place, Rect::Between(uv.Min(), uv.Min() + uv.Size() * place.Size() / shown->rect.Size()),
                   paint);
  const FittedQuad quad = Fitted(fit, place, uv, shown ? shown->rect.Size() : glm::vec2(0), Rectangle().Place().pivot);
  if (type != ImageType::Filled) return AddQuad(mesh, quad.place, quad.uv, paint);
  if (fillMethod == FillMethod::Radial) return AddPie(mesh, quad.place, quad.uv, fillAmount, paint);
  glm::vec2 part(1);
  (fillMethod == FillMethod::Horizontal ? part.x : part.y) = fillAmount;
  const auto partOf = [part](const Rect& whole) {
    return Rect::Between(whole.Min(), whole.Min() + whole.Size() * part);
  };
  AddQuad(mesh, partOf(quad.place), partOf(quad.uv), paint);
}

void RawImage::SetTexture(TexturePtr value) {
  texture = std::move(value);
  SetVerticesDirty();
}

void RawImage::SetFit(ImageFit value) {
  fit = value;
  SetVerticesDirty();
}

void RawImage::SetUVRect(const Rect& value) {
  uvRect = value;
  SetVerticesDirty();
}

void RawImage::SetNativeSize() {
  if (const auto& shown = texture.Get()) Rectangle().SetSize({shown->width, shown->height});
}

void RawImage::BuildMesh(UiMesh& mesh, const Rect& place) const {
  const auto& shown = texture.Get();
  const glm::vec2 pixels = shown ? glm::vec2(shown->width, shown->height) * uvRect->Size() : glm::vec2(0);
  const FittedQuad quad = Fitted(fit, place, uvRect, pixels, Rectangle().Place().pivot);
  AddQuad(mesh, quad.place, quad.uv, Color().ToBytes());
}

}  // namespace engine
