/*
 * Runs a short animation on a clock that Restart sets to zero and LateUpdate advances until it
 * deactivates the object.
 */
#include "features/battle/hud/fading_view.h"

#include <algorithm>

namespace battle {

void FadingView::Restart() {
  time = 0;
  ShowTime();
  SetActive(true);
}

void FadingView::LateUpdate() {
  if (time >= animationLength) return SetActive(false);
  time += followsBattleSpeed ? BattleUiSeconds() : FrameSeconds();
  ShowTime();
}

void FadingView::ShowTime() {
  constexpr float kEnterSeconds = 0.15f;
  constexpr float kExitSeconds = 0.3f;
  const float entered = std::min(time / kEnterSeconds, 1.f);
  // With a length of 1.5, alpha is 0.5 at 0.075 seconds and again at 1.35 seconds.
  SetAlpha(std::clamp((animationLength - time) / kExitSeconds, 0.f, entered));
  SetScale(std::lerp(startScale.Get(), 1.f, entered));
}

void FadingText::Show(std::string value) {
  text->SetText(std::move(value));
  Restart();
}

}  // namespace battle
