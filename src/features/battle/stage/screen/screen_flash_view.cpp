/*
 * Covers the screen with a coloured image whose material depends on the fade mode, until it is
 * disabled.
 */
#include "features/battle/stage/screen/screen_flash_view.h"

#include "engine/scene/scene_object.h"

namespace battle {
namespace {

engine::MaterialPtr MaterialFor(figures::FadeMode mode) {
  // Both materials are created on the first call and then shared by later flashes.
  static const auto light = std::make_shared<engine::Material>("flash", "UnlitAdditive"),
                    burn = std::make_shared<engine::Material>("burn", "UnlitSubtractive");
  // Default uses no special material, which also removes the one left by an earlier flash.
  if (mode == figures::FadeMode::Default) return nullptr;
  return mode == figures::FadeMode::Burn ? burn : light;
}

}  // namespace

void ScreenFlashView::FlashEnable(const engine::Color& color, figures::FadeMode fadeMode) {
  flashImage->SetMaterial(MaterialFor(fadeMode));
  flashImage->SetColor(color);
  Object().SetActive(true);
}

void ScreenFlashView::FlashDisable() { Object().SetActive(false); }

}  // namespace battle
