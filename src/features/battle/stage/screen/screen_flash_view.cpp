#include "features/battle/stage/screen/screen_flash_view.h"

#include <algorithm>

#include "engine/scene/scene_object.h"

namespace battle {
namespace {

// Graphics are only blended by their alpha, so the other modes are approximated: light shows as far as the colour is
// bright, and a burn as far as it is dark.
float FlashCoverage(const engine::Color& color, figures::FadeMode mode) {
  if (mode == figures::FadeMode::Default) return 1;
  if (mode == figures::FadeMode::Burn) return 1 - std::min({color.r, color.g, color.b});
  return std::max({color.r, color.g, color.b});
}

}  // namespace

void ScreenFlashView::FlashEnable(const engine::Color& color, figures::FadeMode fadeMode) {
  flashImage->SetColor({color.r, color.g, color.b, color.a * FlashCoverage(color, fadeMode)});
  Object().SetActive(true);
}

void ScreenFlashView::FlashDisable() { Object().SetActive(false); }

}  // namespace battle
