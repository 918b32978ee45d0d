#include "ui/tweens/tween_invoker_for_tab_label.h"

namespace ui {

void TweenInvokerForTabLabel::Created() {
  select = BuildTweenDelayed(animationForSelect, nullptr);
  deselect = BuildTweenDelayed(animationForDeselect, nullptr);
  SetAwake();
}

engine::Task<> TweenInvokerForTabLabel::PlayAnimationForSelect() {
  return WhenAwake([this] {
    if (deselect->IsPlaying()) deselect->Pause();
    if (AreInstant()) select->Rewind();
    return select->Play();
  });
}

engine::Task<> TweenInvokerForTabLabel::PlayAnimationForDeselect() {
  return WhenAwake([this] {
    if (select->IsPlaying()) select->Pause();
    if (AreInstant()) {
      select->Rewind();
      deselect->Rewind();
    }
    return deselect->Play();
  });
}

}  // namespace ui
