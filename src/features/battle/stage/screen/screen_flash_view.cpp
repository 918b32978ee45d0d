#include "features/battle/stage/screen/screen_flash_view.h"

#include <algorithm>

#include "engine/scene/scene_object.h"

namespace battle {
namespace {

const engine::MaterialPtr& Light() {
  static const auto material = std::make_shared<engine::Material>("flash", "UnlitAdditive");
  return material;
}

// A burn takes light away: the brighter its colour, the darker the screen. The renderer can't subtract each channel.
engine::Color Shade(const engine::Color& color) {
  return engine::kBlack.WithAlpha(color.a * std::max({color.r, color.g, color.b}));
}

}  // namespace

void ScreenFlashView::FlashEnable(const engine::Color& color, figures::FadeMode fadeMode) {
  using enum figures::FadeMode;
  flashImage->SetMaterial(fadeMode == Additive || fadeMode == Dodge ? Light() : nullptr);
  flashImage->SetColor(fadeMode == Burn ? Shade(color) : color);
  Object().SetActive(true);
}

void ScreenFlashView::FlashDisable() { Object().SetActive(false); }

}  // namespace battle
