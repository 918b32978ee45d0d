#include "features/gvg/field/fog_manager.h"

#include <algorithm>
#include <glm/common.hpp>

#include "features/gvg/session/war_sgl.h"

namespace gvg {
namespace {

constexpr int kPixels = 200;  // on each side
constexpr float kPixelSize = kFieldSize * kCellSize / float{kPixels};
constexpr engine::Color32 kFog{14, 20, 38, 150};

}  // namespace

void FogManager::Created() {
  fog = std::make_shared<engine::Bitmap>("fog", kPixels, kPixels, kFog);
  overlay->properties.Set("_BaseTexture", fog);
}

// Somebody walks in nearly every frame, but no further than a fraction of a pixel.
void FogManager::Update() {
  constexpr double kInterval = 0.1;
  const double now = engine::FrameLoop::Current().Time().game;
  if (now < nextPaint) return;
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  if (!player) return;
  auto current = ViewCircles(*own.GetWar(), player->team);
  if (current == views) return;
  views = std::move(current);
  nextPaint = now + kInterval;
  Paint();
}

void FogManager::Paint() {
  constexpr float kSoftEdge = 40;
  std::ranges::fill(fog->pixels, kFog);
  const auto toPixel = [](float length) { return std::clamp(static_cast<int>(length / kPixelSize), 0, kPixels - 1); };
  for (const auto& [centre, length] : views) {
    const auto x = static_cast<float>(centre.x), y = static_cast<float>(centre.y), reach = static_cast<float>(length);
    for (int row = toPixel(y - reach); row <= toPixel(y + reach); ++row) {
      for (int column = toPixel(x - reach); column <= toPixel(x + reach); ++column) {
        const glm::vec2 pixel = (glm::vec2(column, row) + 0.5f) * kPixelSize;
        const float density = 1 - glm::clamp((reach - glm::distance(pixel, {x, y})) / kSoftEdge, 0.f, 1.f);
        auto& alpha = fog->At(column, row).a;
        alpha = std::min(alpha, static_cast<uint8_t>(kFog.a * density));
      }
    }
  }
  ++fog->revision;
}

}  // namespace gvg
