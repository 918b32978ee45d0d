#include "engine/drawing/canvas_painter.h"

#include "engine/drawing/material_values.h"
#include "engine/drawing/particle_painter.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/drawn_texture.h"
#include "engine/ui/image.h"
#include "engine/ui/plate.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/selectable.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

constexpr Color kStandInPanel{0.25f, 0.31f, 0.47f, 0.45f};
constexpr Color kStandInControl{0.20f, 0.47f, 0.64f, 0.95f};
constexpr int kStandInLabelSize = 16;
constexpr float kLargestGlyph = 256;  // pixels; larger glyphs are stretched
constexpr float kOverhang = 16;       // units by which outlines and shadows may exceed a mesh's bounds

float Cross(glm::vec2 a, glm::vec2 b) { return a.x * b.y - a.y * b.x; }

// Returns the units for each texture pixel, measured at the first triangle with a texture: in a nine-slice picture,
// that is a corner.
float UnitsPerTexel(const UiMesh& mesh, const Texture& texture) {
  for (size_t i = 0; i + 2 < mesh.size(); i += 3) {
    const UiVertex &a = mesh[i], &b = mesh[i + 1], &c = mesh[i + 2];
    const float units = Cross(b.position - a.position, c.position - a.position);
    const float texels = Cross(b.uv[0] - a.uv[0], c.uv[0] - a.uv[0]) * float(texture.width) * float(texture.height);
    // Both values are twice an area, so the root of their ratio is a length: 100 by 100 units
    // showing 50 by 50 texels give 2.
    if (std::abs(texels) > 1e-3f && units != 0) return std::sqrt(std::abs(units / texels));
  }
  return 1;
}

bool Repeats(const UiMesh& mesh) {
  return std::ranges::any_of(mesh, [](const UiVertex& vertex) {
    // Allows 0.001 beyond the range from 0 to 1, so that rounding at a picture's edge doesn't
    // count as repetition.
    return std::max(std::abs(vertex.uv[0].x - 0.5f), std::abs(vertex.uv[0].y - 0.5f)) > 0.501f;
  });
}

// Tells whether a graphic lacks its picture. Gauges and graphics that code has coloured are plain on purpose.
bool LacksArt(const Graphic& graphic) {
  if (graphic.Color() != kWhite) return false;
  const auto* const image = dynamic_cast<const Image*>(&graphic);
  return image ? image->Type() != ImageType::Filled : dynamic_cast<const RawImage*>(&graphic) != nullptr;
}

// Emoji keep their own colours in a coloured text, but their shadow is black.
Color32 Greyed(Color32 color) {
  // The brightest channel counts: red (255, 0, 0) becomes white and leaves an emoji unchanged,
  // while black stays black.
  const uint8_t light = std::max({color.r, color.g, color.b});
  return {light, light, light, color.a};
}

UiMesh LabelMesh(const std::string& text, int size, const Rect& place, glm::vec2 alignment, const Color& color) {
  UiMesh mesh;
  AddTextLines(mesh, BreakLines(text, {.size = size}), place, alignment, color);
  return mesh;
}

}  // namespace

void CanvasPainter::SetTransform(const glm::mat4& toWorld) {
  right = glm::vec2(toWorld[0]) * scale;
  up = glm::vec2(toWorld[1]) * scale;
  origin = glm::vec2(toWorld[3]) * scale;
}

void CanvasPainter::Draw(const CanvasItem& item) {
  clip = PixelBox::Nearest(Rect::Between(item.clip.Min() * scale, item.clip.Max() * scale));
  if (item.graphic) {
    SetTransform(item.toWorld);
    const MaterialValues material(item.graphic->Material().get());
    tint = item.graphic->Tint() * material.Get("_Color", kWhite);
    tint.a *= item.alpha * material.Get("_Alpha", 1.f);
    desaturation = material.Get<float>("_Desaturation");
    subtracts = material.ShaderHas("Subtractive");
    adds = subtracts || material.ShaderHas("Additive");
    // The cached pair was computed with the previous tint and blending.
    lastColor = lastTinted = {};
    if (tint.a > 0) DrawGraphic(*item.graphic, item.clip);
  }
  if (!item.effect) return;
  std::vector<Particle> particles;
  item.effect->CollectParticles(particles);
  for (Particle& particle : particles) {
    // Drops the depth; unlike a mesh, particles don't go through the item's toWorld here.
    particle.position *= glm::vec3(scale, 0);
    particle.size *= scale.y;
    particle.color.a *= item.alpha;
    DrawParticle(cache, pass, clip, particle, {.isFlat = true});
  }
}

void CanvasPainter::DrawGraphic(Graphic& graphic, const Rect& clipInUnits) {
  const UiMesh& mesh = graphic.Mesh();
  if (mesh.empty()) return;
  // Skip graphics outside the clip rectangle, such as list rows that are scrolled out of view.
  const Rect& bounds = graphic.MeshBounds();
  // Half the combined extents of the turned bounds and the clip rectangle. At scale 1, a mesh 100
  // wide and a clip 400 wide reach 250, so with the overhang of 16 the centres may be up to 266
  // apart.
  const glm::vec2 reach =
      (glm::abs(right) * bounds.width + glm::abs(up) * bounds.height + clipInUnits.Size() * scale) / 2.f;
  const glm::vec2 away = glm::abs(ToPixels(bounds.Center()) - clipInUnits.Center() * scale) - kOverhang * scale;
  // Written as a negation so that a NaN also skips the graphic.
  if (!(away.x <= reach.x && away.y <= reach.y)) return;

  if (dynamic_cast<const Text*>(&graphic)) return DrawGlyphs(mesh);
  if (const TexturePtr texture = graphic.MainTexture()) {
    // Pixels per texel; the root of the axes' cross product is the mean scale and doesn't depend
    // on rotation.
    const float zoom = UnitsPerTexel(mesh, *texture) * std::sqrt(std::abs(Cross(right, up)));
    if (const auto picture = cache.Picture(texture, zoom, Repeats(mesh) ? Sampling::Repeated : Sampling::Clamped))
      return DrawMesh(mesh, *picture);
  }
  if (LacksArt(graphic)) return DrawStandIn(graphic);
  if (std::ranges::any_of(mesh, [](const UiVertex& vertex) { return vertex.color.a > 0; }))
    DrawMesh(mesh, cache.White());
}

void CanvasPainter::DrawStandIn(const Graphic& graphic) {
  const SceneObject& object = graphic.Object();
  const Rect place = graphic.Rectangle().Rect();
  UiMesh plate;
  AddPlate(plate, place, object.Get<Selectable>() ? kStandInControl : kStandInPanel);
  DrawMesh(plate, cache.White());
  const Rect inner = Rect::Between(place.Min() + 6.f, place.Max() - 6.f);
  // The label is left out if the object has a text of its own or if the name is wider than the
  // plate less 6 units at each side.
  if (object.GetInChildren<Text>() || MeasureText(object.Name(), {.size = kStandInLabelSize}).x > inner.width) return;
  DrawGlyphs(LabelMesh(object.Name(), kStandInLabelSize, inner, {0, 1}, kWhite.WithAlpha(0.7f)));
}

void CanvasPainter::Draw(const DrawnTexture& shapes) {
  SetTransform(glm::mat4(1));
  const TextureRegion white = cache.White();
  const auto added = pass.AddSprites(white.texture, clip, shapes.triangles.size());
  // White's region is a single point, so its corner serves each vertex.
  for (size_t i = 0; i < added.size(); ++i)
    added[i] = Corner(ToPixels(shapes.triangles[i].place), white.uv.Min(), shapes.triangles[i].color.ToBytes());
  for (const auto& [text, middle, size, color] : shapes.captions)
    DrawGlyphs(LabelMesh(text, size, Rect::Between(middle, middle), {0.5f, 0.5f}, color));
}

SpriteVertex CanvasPainter::Corner(glm::vec2 pixel, glm::vec2 uv, Color32 color) const {
  if (color != lastColor) {
    lastColor = color;
    lastTinted = Premultiplied(Color::From(color) * tint);
    // Colours are premultiplied, so zero alpha keeps the ground and adds the colour to it.
    if (adds) lastTinted.a = 0;
  }
  return {{pixel, 0}, uv, lastTinted, desaturation};
}

void CanvasPainter::DrawMesh(const UiMesh& mesh, const TextureRegion& picture) {
  const auto added = pass.AddSprites(picture.texture, clip, mesh.size(), subtracts);
  for (size_t i = 0; i < mesh.size(); ++i)
    added[i] = Corner(ToPixels(mesh[i].position), picture.Map(mesh[i].uv[0]), mesh[i].color);
}

// Unscaled, upright text is aligned to the pixel grid. Scaled or rotated text stretches glyphs of a few fixed sizes.
void CanvasPainter::DrawGlyphs(const UiMesh& mesh) {
  const float ownScale = glm::length(up) / scale.y;
  if (!(ownScale > 0)) return;
  // Plain means an own scale of 1, neither turned, mirrored nor stretched in one direction.
  const bool isPlain = std::abs(ownScale - 1) < 1e-3f && up.y > 0 && glm::distance(right, {up.y, 0}) < 1e-2f;
  // Rounds to powers of the square root of 2, so that growing text can reuse glyphs: 1.5 becomes
  // 1.41, and the quad stretches the rest.
  const float zoom = scale.y * (isPlain ? 1 : std::exp2(std::round(std::log2(ownScale) * 2) / 2));
  for (size_t i = 0; i + kGlyphVertices <= mesh.size(); i += kGlyphVertices) {
    const GlyphMark mark = GlyphMark::Of(mesh[i]);
    const float size = std::clamp(mark.size * zoom, 1.f, kLargestGlyph);
    GlyphKey key{mark.font, mark.index, uint16_t(size * kGlyphSteps + 0.5f), mark.isSlanted, 0};
    glm::vec2 pen = ToPixels({mesh[i].position.x, mesh[i].position.y + mark.baseline});
    // Steps for one pixel of the glyph's picture, which make up for the difference between its
    // size and the wanted one.
    glm::vec2 across = right * mark.size / size, along = up * mark.size / size;
    if (isPlain && size < kLargestGlyph) {
      const float steps = std::floor(pen.x * kGlyphSteps + 0.5f);
      pen = glm::floor(glm::vec2(steps / kGlyphSteps, pen.y + 0.5f));
      // Keeps the fraction of a pixel for the glyph's picture: with 4 steps per pixel, 10.3 rounds
      // to 41 steps, the pen goes to 10 and the shift is 1.
      key.shift = uint8_t(steps - pen.x * kGlyphSteps);
      across = {1, 0};
      along = {0, 1};
    }
    const auto& [region, place, hasColors] = cache.GlyphOf(key);
    if (place.width == 0) continue;
    const auto corner = [&](glm::vec2 share, size_t vertex) {
      const glm::vec2 offset = place.Min() + place.Size() * share;
      const Color32 color = mesh[i + vertex].color;
      return Corner(pen + across * offset.x + along * offset.y, region.Map(share), hasColors ? Greyed(color) : color);
    };
    // Vertices 0, 1, 2 and 4 are the distinct corners of the glyph's two triangles; each may have
    // its own colour.
    pass.AddQuad(region.texture, clip, {corner({0, 0}, 0), corner({0, 1}, 1), corner({1, 1}, 2), corner({1, 0}, 4)});
  }
}

}  // namespace engine
