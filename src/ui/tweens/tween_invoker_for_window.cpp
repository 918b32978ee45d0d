#include "ui/tweens/tween_invoker_for_window.h"

#include "engine/ui/rect_transform.h"

namespace ui {

void TweenInvokerForWindow::Created() {
  auto& rectangle = engine::RectTransform::Of(Object());
  enter = BuildTweenDelayed(animationForEnter, &rectangle);
  exit = BuildTweenDelayed(animationForExit, &rectangle);
  SetAwake();
}

// Takes a reference to the member, as the tweens are only built when the component is created.
engine::Task<> TweenInvokerForWindow::Play(const ITweenPtr& tween) const {
  return WhenAwake([&tween] { return tween->Play(); });
}

engine::Task<> TweenInvokerForWindow::Skip(const ITweenPtr& tween) const {
  return WhenAwake([&tween] {
    tween->Skip();
    return engine::Finished();
  });
}

void TweenInvokerForWindow::ClearAnimations() {
  enter->Rewind();
  exit->Rewind();
}

}  // namespace ui
