#include "features/battle/hud/menu_tween.h"

#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"

namespace battle {

engine::Task<> MenuTween::PlayMenuTween(bool isEnter) {
  constexpr double kSlideSeconds = 0.25;
  if (Object().IsActive() && !Object().IsActiveInHierarchy()) co_return;

  auto slide = engine::Tween::FromTo(shown, isEnter ? 1.f : 0.f, kSlideSeconds, [this](float value) { Show(value); });
  slide.SetEase(engine::Ease::OutQuad).SetDelay(isEnter ? enterDelayTime : exitDelayTime);
  slide.OnStart([this, isEnter] { slides.OnNext(isEnter); });
  sliding = slide.Play().Owned();
  co_await slide;
}

void MenuTween::SkipMenuTween(bool isEnter) {
  sliding.Clear();
  Show(isEnter ? 1 : 0);
}

void MenuTween::Show(float value) {
  shown = value;
  SetAlpha(value);
  Object().GetOrAdd<engine::CanvasGroup>().SetBlocksRaycasts(value > 0);
  engine::RectTransform::Of(Object()).SetAnchoredPosition(exitOffset.Get() * (1 - value));
}

}  // namespace battle
