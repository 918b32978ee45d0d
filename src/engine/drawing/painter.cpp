#include "engine/drawing/painter.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/camera/camera.h"
#include "engine/drawing/models.h"
#include "engine/graphics/image_file.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/drawn_texture.h"
#include "engine/ui/image.h"
#include "engine/ui/plate.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/selectable.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

constexpr SDL_Color kBackground{24, 27, 38, 255};
constexpr Color kPanel{0.25f, 0.31f, 0.47f, 0.45f};
constexpr Color kControl{0.20f, 0.47f, 0.64f, 0.95f};
constexpr int kLabelSize = 13;
constexpr uint64_t kFramesToKeepALine = 120;

SDL_Color ToSdl(const Color& color) {
  const Color32 bytes = color.ToBytes();
  return {bytes.r, bytes.g, bytes.b, bytes.a};
}

// Texts are drawn in one colour: their tags are left out.
std::string WithoutTags(const std::string& line) {
  std::string plain;
  for (size_t at = 0; at < line.size();) {
    const size_t end = line[at] == '<' ? line.find('>', at) : std::string::npos;
    if (end == std::string::npos) {
      plain += line[at++];
    } else {
      at = end + 1;
    }
  }
  return plain;
}

const DrawnTexture* PictureOf(const Graphic& graphic) {
  const Texture* texture = nullptr;
  if (const auto* const raw = dynamic_cast<const RawImage*>(&graphic)) texture = raw->Texture().get();
  if (const auto* const image = dynamic_cast<const Image*>(&graphic)) {
    if (const auto& sprite = image->ActiveSprite()) texture = sprite->texture.get();
  }
  return dynamic_cast<const DrawnTexture*>(texture);
}

}  // namespace

void Painter::DrawScreen() {
  SDL_SetRenderDrawColor(&renderer, kBackground.r, kBackground.g, kBackground.b, kBackground.a);
  SDL_RenderClear(&renderer);
  for (const Camera* const camera : Camera::All()) {
    if (camera->projection != Projection::Screen && !camera->target) DrawModels(renderer, *camera);
  }
  DrawCanvases(kAllLayers);
}

void Painter::DrawCamera(const Camera& camera) {
  camera.projection == Projection::Screen ? DrawCanvases(camera.layers) : DrawModels(renderer, camera);
}

void Painter::DrawCanvases(uint32_t layers) {
  int pixelsWide = 0, pixelsHigh = 0;
  SDL_GetRendererOutputSize(&renderer, &pixelsWide, &pixelsHigh);
  scale = glm::vec2(pixelsWide, pixelsHigh) / ScreenRect().Size();
  height = static_cast<float>(pixelsHigh);
  ++frame;
  for (Graphic* const graphic : DrawingOrder()) {
    if (layers >> graphic->Object().Layer() & 1) Draw(*graphic);
  }
  SDL_RenderSetClipRect(&renderer, nullptr);
  ForgetUnused();
}

SDL_FPoint Painter::ToPixels(glm::vec2 world) const { return {world.x * scale.x, height - world.y * scale.y}; }

Painter::Look Painter::LookOf(const Graphic& graphic) const {
  Look look;
  for (const SceneObject* object = &graphic.Object(); object; object = object->Parent()) {
    if (const auto* const group = object->Get<CanvasGroup>(); group && group->IsEnabled()) look.alpha *= group->Alpha();
    const auto* const mask = object->Get<RectMask>();
    if (!mask || !mask->IsEnabled()) continue;
    Clip(look, mask->Rectangle());
  }
  return look;
}

void Painter::Clip(Look& look, const RectTransform& frame) const {
  const auto corners = frame.WorldCorners();
  const SDL_FPoint low = ToPixels(corners[0]), high = ToPixels(corners[2]);
  const SDL_Rect part{int(std::floor(low.x)), int(std::floor(high.y)), int(std::ceil(high.x - low.x)),
                      int(std::ceil(low.y - high.y))};
  if (!look.isClipped) {
    look.clip = part;
  } else if (!SDL_IntersectRect(&look.clip, &part, &look.clip)) {
    look.clip = {0, 0, 0, 0};
  }
  look.isClipped = true;
}

void Painter::Draw(Graphic& graphic) {
  Look look = LookOf(graphic);
  const auto* const picture = PictureOf(graphic);
  if (picture) Clip(look, graphic.Rectangle());
  if (look.alpha <= 0 || (look.isClipped && SDL_RectEmpty(&look.clip))) return;
  SDL_RenderSetClipRect(&renderer, look.isClipped ? &look.clip : nullptr);
  if (auto* const text = dynamic_cast<Text*>(&graphic)) return DrawText(*text, look.alpha);
  if (picture) return DrawPicture(*picture, graphic, look.alpha);
  if (DrawVector(graphic, look.alpha)) return;
  // Only gauges and what code has coloured are drawn as they are: pictures come with the art.
  const auto* const image = dynamic_cast<Image*>(&graphic);
  if (graphic.Color() == kWhite && !(image && image->Type() == ImageType::Filled))
    return DrawStandIn(graphic, look.alpha);
  DrawMesh(graphic.Mesh(), graphic, look.alpha);
}

bool Painter::DrawVector(Graphic& graphic, float alpha) {
  const Texture* texture = nullptr;
  if (const auto* const raw = dynamic_cast<const RawImage*>(&graphic)) texture = raw->Texture().get();
  if (const auto* const image = dynamic_cast<const Image*>(&graphic); image && image->ActiveSprite())
    texture = image->ActiveSprite()->texture.get();
  const auto* const vector = dynamic_cast<const VectorTexture*>(texture);
  if (!vector) return false;
  const glm::ivec2 size = glm::max(graphic.Rectangle().Size() * scale, 1.f);
  auto& held = lines[{vector->document, TextStyle{.size = size.y}}];
  held.lastFrame = frame;
  if (!held.picture) {
    SDL_RWops* const file = SDL_RWFromConstMem(vector->document.data(), int(vector->document.size()));
    const SdlPtr<SDL_Surface> drawn(IMG_LoadSizedSVG_RW(file, size.x, size.y));
    SDL_RWclose(file);
    held.picture.reset(SDL_CreateTextureFromSurface(&renderer, drawn.get()));
  }
  DrawMesh(graphic.Mesh(), graphic, alpha, held.picture.get());
  return true;
}

// Covers the graphic in its colour, and keeps its shape: what lies beyond the edges is cut.
void Painter::DrawPicture(const DrawnTexture& picture, const Graphic& graphic, float alpha) {
  const Rect place = graphic.Rectangle().Rect();
  const glm::vec2 size(picture.width, picture.height), room = place.Size() / size;
  const float stretch = std::max(room.x, room.y);
  const glm::vec2 corner = place.Center() - size * stretch / 2.0f;
  UiMesh mesh(picture.triangles.size());
  for (size_t i = 0; i < mesh.size(); ++i) {
    const auto& [point, color] = picture.triangles[i];
    mesh[i].position = {corner + point * stretch, 0};
    mesh[i].color = (color * graphic.Color()).ToBytes();
  }
  DrawMesh(mesh, graphic, alpha);
  for (const auto& caption : picture.captions) {
    const TextStyle style{.size = static_cast<int>(std::round(float(caption.size) * stretch))};
    const glm::vec2 middle = corner + caption.middle * stretch, half = MeasureText(caption.text, style) / 2.0f;
    UiMesh line;
    AddQuad(line, Rect::Between(middle - half, middle + half), {0, 0, 1, 1},
            (caption.color * graphic.Color()).ToBytes());
    DrawLine(caption.text, style, line, graphic, alpha);
  }
}

void Painter::DrawMesh(std::span<const UiVertex> mesh, const Graphic& graphic, float alpha, SDL_Texture* texture) {
  const Transform& place = graphic.Object().Transform();
  std::vector<SDL_Vertex> corners;
  corners.reserve(mesh.size());
  for (const UiVertex& vertex : mesh) {
    const Color color = Color::From(vertex.color) * graphic.Tint();
    corners.push_back({ToPixels(place.TransformPoint(vertex.position)),
                       ToSdl(color.WithAlpha(color.a * alpha)),
                       {vertex.uv[0].x, 1 - vertex.uv[0].y}});
  }
  SDL_SetRenderDrawBlendMode(&renderer, SDL_BLENDMODE_BLEND);
  SDL_RenderGeometry(&renderer, texture, corners.data(), int(corners.size()), nullptr, 0);
}

void Painter::DrawText(Text& text, float alpha) {
  constexpr size_t kCornersPerLine = 6;
  const auto shown = text.Lines();
  // An outline draws the same lines several times, the last time in front.
  const size_t rounds = shown.empty() ? 0 : text.Mesh().size() / (shown.size() * kCornersPerLine);
  for (size_t i = 0; i < shown.size() * rounds; ++i) {
    const auto& line = shown[i % shown.size()];
    DrawLine(text.Style().richText ? WithoutTags(line.text) : line.text, text.Style(),
             std::span(text.Mesh()).subspan(i * kCornersPerLine, kCornersPerLine), text, alpha);
  }
}

// In the middle of its quad and as large as the font draws it: stretched letters look broken.
void Painter::DrawLine(const std::string& line, const TextStyle& style, std::span<const UiVertex> quad,
                       const Graphic& graphic, float alpha) {
  SDL_Texture* const picture = Picture(line, style);
  if (!picture) return;
  int width = 0, high = 0;
  SDL_QueryTexture(picture, nullptr, nullptr, &width, &high);
  const glm::vec2 low = quad[0].position, top = quad[2].position, middle = (low + top) / 2.0f;
  const glm::vec2 growth = glm::vec2(width, high) / scale / (top - low);
  UiMesh mesh(quad.begin(), quad.end());
  for (UiVertex& corner : mesh) corner.position = {middle + (glm::vec2(corner.position) - middle) * growth, 0};
  DrawMesh(mesh, graphic, alpha, picture);
}

void Painter::DrawStandIn(Graphic& graphic, float alpha) {
  const bool isControl = graphic.Object().Get<Selectable>() != nullptr;
  UiMesh mesh;
  AddPlate(mesh, graphic.Rectangle().Rect(), isControl ? kControl : kPanel);
  DrawMesh(mesh, graphic, alpha);

  // A name on what has no text, if there is room.
  const std::string& name = graphic.Object().Name();
  const bool hasRoom = MeasureText(name, {.size = kLabelSize}).x < graphic.Rectangle().Size().x;
  if (hasRoom && !graphic.Object().GetInChildren<Text>())
    DrawLabel(name, ToPixels(graphic.Rectangle().WorldCorners()[1]), kLabelSize, alpha * 0.7f);
}

void Painter::DrawLabel(const std::string& label, SDL_FPoint upperLeft, int size, float alpha) {
  SDL_Texture* const picture = Picture(label, TextStyle{.size = size});
  if (!picture) return;
  int width = 0, high = 0;
  SDL_QueryTexture(picture, nullptr, nullptr, &width, &high);
  SDL_SetTextureAlphaMod(picture, Color::Byte(alpha));
  const SDL_FRect place{upperLeft.x + 4, upperLeft.y + 2, float(width), float(high)};
  SDL_RenderCopyF(&renderer, picture, nullptr, &place);
  SDL_SetTextureAlphaMod(picture, 255);
}

SDL_Texture* Painter::Picture(const std::string& line, TextStyle style) {
  style.size = int(std::lround(float(style.size) * scale.y));  // as many pixels as it covers
  auto& held = lines[{line, style}];
  held.lastFrame = frame;
  if (!held.picture) {
    if (const auto drawn = font.Draw(line, style))
      held.picture.reset(SDL_CreateTextureFromSurface(&renderer, drawn.get()));
  }
  return held.picture.get();
}

void Painter::ForgetUnused() {
  std::erase_if(lines, [this](const auto& line) { return line.second.lastFrame + kFramesToKeepALine < frame; });
}

}  // namespace engine
