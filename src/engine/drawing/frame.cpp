/*
 * Builds and compares the plain values that describe a frame. Sprites become triangles in one
 * vertex list for each pass, while batches count how many vertices in a row share a texture, a
 * clip and a blending. The comparisons tell whether the earlier passes match, and which box of a
 * flat pass differs.
 */
#include "engine/drawing/frame.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/values/rounding.h"

namespace engine {

PixelBox PixelBox::Nearest(const Rect& pixels) {
  // The limits keep huge and infinite values in the range of int. Edges are rounded rather than
  // the size, so neighbours still touch: edges at 0.4 and 1.6 give x 0 and width 2.
  const auto nearest = [](float value) { return TruncateTo<int>(std::clamp(std::round(value), -1e6f, 1e6f)); };
  const int left = nearest(pixels.x), bottom = nearest(pixels.y);
  return {left, bottom, std::max(0, nearest(pixels.XMax()) - left), std::max(0, nearest(pixels.YMax()) - bottom)};
}

PixelBox PixelBox::Within(const PixelBox& limit) const {
  const int left = std::max(x, limit.x), right = std::min(x + width, limit.x + limit.width);
  const int bottom = std::max(y, limit.y), top = std::min(y + height, limit.y + limit.height);
  return {left, bottom, std::max(0, right - left), std::max(0, top - bottom)};
}

Pass Pass::Flat(GlName framebuffer, const PixelBox& viewport) {
  return {framebuffer, viewport, glm::ortho(0.f, float(viewport.width), 0.f, float(viewport.height))};
}

std::span<SpriteVertex> Pass::AddSprites(GlName texture, const PixelBox& clip, size_t count, bool subtracts) {
  const auto joins = [&](const SpriteBatch& last) {
    return last.texture == texture && last.clip == clip && last.subtracts == subtracts;
  };
  // Only the last batch can be joined, because sprites must be blended in the order in which they
  // were added.
  if (batches.empty() || !joins(batches.back())) batches.push_back({texture, clip, 0, subtracts});
  batches.back().count += int(count);
  vertices.resize(vertices.size() + count);
  // The span is valid until vertices are added again, as resizing may move them.
  return std::span(vertices).last(count);
}

void Pass::AddQuad(GlName texture, const PixelBox& clip, const std::array<SpriteVertex, 4>& corners) {
  constexpr size_t kOrder[] = {0, 1, 2, 2, 3, 0};
  const auto added = AddSprites(texture, clip, std::size(kOrder));
  for (size_t i = 0; i < added.size(); ++i) added[i] = corners[kOrder[i]];
}

void Pass::AddRect(const TextureRegion& picture, const Rect& place, Color32 color) {
  const auto corner = [&](glm::vec2 share) {
    return SpriteVertex{{place.Min() + place.Size() * share, 0}, picture.Map(share), color};
  };
  AddQuad(picture.texture, viewport, {corner({0, 0}), corner({0, 1}), corner({1, 1}), corner({1, 0})});
}

size_t Frame::DrawCalls() const {
  size_t calls = 0;
  for (const Pass& pass : passes) calls += pass.models.size() + pass.batches.size();
  return calls;
}

bool HaveSameGround(const Frame& before, const Frame& now) {
  // Needs at least one pass in each frame, or the subtraction wraps around.
  const auto ground = [](const Frame& frame) { return std::span(frame.passes).first(frame.passes.size() - 1); };
  return before.uploads == now.uploads && std::ranges::equal(ground(before), ground(now));
}

std::optional<PixelBox> ChangedArea(const Pass& before, const Pass& now) {
  // Equal batches have equal counts, so one index fits both vertex lists below.
  if (before.batches != now.batches) return now.viewport;
  glm::vec2 low(std::numeric_limits<float>::max()), high = -low;
  for (size_t first = 0; first < before.vertices.size(); first += 3) {
    // One moved corner changes the whole triangle. Its old place counts as well as the new one,
    // since it must be painted over.
    if (std::equal(&before.vertices[first], &before.vertices[first] + 3, &now.vertices[first])) continue;
    for (size_t i = first; i < first + 3; ++i) {
      const glm::vec2 from = before.vertices[i].position, to = now.vertices[i].position;
      low = glm::min(low, glm::min(from, to));
      high = glm::max(high, glm::max(from, to));
    }
  }
  // The limits start inverted and stay so if no triangle differs.
  if (low.x > high.x) return std::nullopt;
  return PixelBox::Nearest(Rect::Between(low - 1.f, high + 1.f));
}

}  // namespace engine
