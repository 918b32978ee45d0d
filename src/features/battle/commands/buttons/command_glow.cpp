/*
 * Animates opacity and scale with a single tween whose progress runs from 0 to 1, and hides the
 * object when the tween completes or is stopped.
 */
#include "features/battle/commands/buttons/command_glow.h"

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"

namespace battle {

void CommandGlow::Play() {
  // A pulse dims to an alpha of 0.4 and returns, whereas a single run fades to 0.
  constexpr float kPulseDepth = 0.6f;
  Object().SetActive(true);
  const auto show = [this](float progress) {
    Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(1 - progress * (loops.Get() ? kPulseDepth : 1));
    Object().Transform().SetLocalScale(glm::vec3(std::lerp(1.f, endScale.Get(), progress)));
  };
  show(0);
  auto tween = engine::Tween::FromTo(0.f, 1.f, seconds.Get(), show);
  if (loops.Get()) tween.SetLoops(engine::Tween::kEndless, engine::LoopKind::Yoyo);
  // An endless tween doesn't complete, so a pulsing glow stays until `Stop`.
  playing = tween.OnComplete([this] { Object().SetActive(false); }).Play().Owned();
}

void CommandGlow::Stop() {
  playing = rx::Disposable();
  Object().SetActive(false);
}

}  // namespace battle
