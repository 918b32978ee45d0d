#include "ui/tweens/tween_composer.h"

#include <algorithm>

#include "engine/task/waits.h"

namespace ui {

float TweenComposer::Duration() const {
  float longest = 0;
  for (const auto& tween : tweens) longest = std::max(longest, tween ? tween->Duration() : 0);
  return longest;
}

bool TweenComposer::IsPlaying() const {
  return std::ranges::any_of(tweens, [](const auto& tween) { return tween && tween->IsPlaying(); });
}

void TweenComposer::Rewind() {
  for (const auto& tween : tweens)
    if (tween) tween->Rewind();
}

void TweenComposer::Pause() {
  for (const auto& tween : tweens)
    if (tween) tween->Pause();
}

void TweenComposer::Skip() {
  for (const auto& tween : tweens)
    if (tween) tween->Skip();
}

engine::Task<> TweenComposer::Play() {
  std::vector<engine::Task<>> plays;
  for (const auto& tween : tweens)
    if (tween) plays.push_back(tween->Play());
  auto all = engine::WhenAll(std::move(plays));
  all.Forget();
  return all;
}

}  // namespace ui
