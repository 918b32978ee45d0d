/*
 * Runs one tween per activation, which drives alpha and scale together, and keeps a flag that
 * UntilAppeared polls for a whole subtree.
 */
#include "ui/effects/appear_animation.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"

namespace ui {

void AppearAnimation::Enabled() {
  isPlaying = true;
  playing = engine::Tween::FromTo(0.f, 1.f, duration, [this](float ratio) { ShowRatio(ratio); })
                .SetTarget(this)
                .SetDelay(delay)
                .SetEase(engine::Ease::OutBack)
                .OnComplete([this] { isPlaying = false; })
                .Play()
                .Owned();
}

void AppearAnimation::Disabled() {
  playing = rx::Disposable();
  // Cleared here too, so that a wait doesn't depend on the stopped tween completing.
  isPlaying = false;
}

void AppearAnimation::ShowRatio(float ratio) {
  // OutBack overshoots: at ratio 1.1 and startScale 0.5 the scale is 1.05, while alpha stays at 1.
  Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(std::clamp(ratio, 0.f, 1.f));
  Object().Transform().SetLocalScale(glm::vec3(std::lerp(startScale.Get(), 1.f, ratio)));
}

// False for a destroyed root, so UntilAppeared doesn't wait for it forever.
bool IsAppearing(const engine::Weak<engine::SceneObject>& root) {
  return root && std::ranges::any_of(root->GetAllInChildren<AppearAnimation>(), &AppearAnimation::IsPlaying);
}

engine::Wait UntilAppeared(engine::SceneObject& root) {
  return engine::Until([root = engine::Weak(&root)] { return !IsAppearing(root); });
}

}  // namespace ui
