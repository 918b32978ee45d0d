/*
 * Paints the fog over the parts of the field that the own side can't see. Created prepares a cloud
 * pattern once, and Update compares the side's current view circles with those last painted. If
 * they differ, Paint restores the whole pattern and clears the circles from it.
 */
#include "features/gvg/field/fog_manager.h"

#include <algorithm>
#include <glm/common.hpp>

#include "features/gvg/session/war_sgl.h"

namespace gvg {
namespace {

constexpr int kPixels = 200;  // pixels on each side
constexpr float kPixelSize = kFieldSize * kCellSize / float{kPixels};

// Clouds of fog, lighter where they are dense.
engine::Color32 CloudAt(int column, int row) {
  constexpr engine::Color kThin{0.08f, 0.12f, 0.26f, 0.5f}, kThick{0.26f, 0.31f, 0.48f, 0.58f};
  const auto x = static_cast<float>(column), y = static_cast<float>(row);
  // Each of the two sines lies between -1 and 1, so waves runs from -2 to 2 and the share passed
  // to Lerp from 0 to 1.
  const float waves = std::sin(x * 0.43f + 2 * std::sin(y * 0.31f)) + std::sin(y * 0.53f + 2 * std::sin(x * 0.27f));
  return engine::Lerp(kThin, kThick, waves / 4 + 0.5f).ToBytes();
}

}  // namespace

void FogManager::Created() {
  fog = std::make_shared<engine::Bitmap>("fog", kPixels, kPixels);
  for (int pixel = 0; pixel < kPixels * kPixels; ++pixel) clouds.push_back(CloudAt(pixel % kPixels, pixel / kPixels));
  overlay->properties.Set("_BaseTexture", fog);
}

// Players move in nearly every frame, but only by a fraction of a pixel, so the fog is painted at intervals.
void FogManager::Update() {
  constexpr double kInterval = 0.1;
  const double now = engine::FrameLoop::Current().Time().game;
  if (now < nextPaint) return;
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  if (!player) return;
  auto current = ViewCircles(*own.GetWar(), player->team);
  // Without a change, nextPaint stays as it is, so the next movement is painted at once.
  if (current == views) return;
  views = std::move(current);
  nextPaint = now + kInterval;
  Paint();
}

void FogManager::Paint() {
  constexpr float kSoftEdge = 40;
  // Starting from full fog lets it close again over places that are out of sight now.
  fog->pixels = clouds;
  // The clamp keeps circles that reach over the field's edge inside the bitmap.
  const auto toPixel = [](float length) { return std::clamp(static_cast<int>(length / kPixelSize), 0, kPixels - 1); };
  for (const auto& [centre, length] : views) {
    const auto x = static_cast<float>(centre.x), y = static_cast<float>(centre.y), reach = static_cast<float>(length);
    for (int row = toPixel(y - reach); row <= toPixel(y + reach); ++row) {
      for (int column = toPixel(x - reach); column <= toPixel(x + reach); ++column) {
        const glm::vec2 pixel = (glm::vec2(column, row) + 0.5f) * kPixelSize;
        // The fog thins over the outer 40 units of a circle. With a reach of 100, it is full at
        // distance 100, half at 80 and gone from 60 inwards.
        const float density = 1 - glm::clamp((reach - glm::distance(pixel, {x, y})) / kSoftEdge, 0.f, 1.f);
        auto& alpha = fog->At(column, row).a;
        const uint8_t full = clouds[row * kPixels + column].a;
        // Where circles overlap, the clearest value stays, so their order doesn't matter.
        alpha = std::min(alpha, static_cast<uint8_t>(static_cast<float>(full) * density));
      }
    }
  }
  ++fog->revision;
}

}  // namespace gvg
