#include "features/common/icons/awakening_frame_view.h"

#include "app/stored_data/contents_queries.h"
#include "engine/ui/theme.h"
#include "ui/effects/gradient_image.h"

namespace common {

void AwakeningFrameView::Setup(uint32_t awakeningLevel) {
  constexpr const char* kColors[] = {"rarityR", "rarityR", "rarityHr", "raritySr", "rarityUr", "rarityLr"};
  constexpr float kGradientAngle = 20;
  const auto stage = static_cast<size_t>(app::GetAwakeningStage(static_cast<int>(awakeningLevel)));
  Object().SetActive(stage > 0);
  if (stage == 0) return;

  // From the second stage on, the frame fades from the colour of the stage before.
  SetColor(engine::ThemeColor(kColors[stage - 1]));
  auto& gradient = Object().GetOrAdd<ui::UIGradientImage>();
  gradient.SetEnabled(stage > 1);
  gradient.SetAngle(kGradientAngle);
  gradient.ChangeColor({.top = engine::ThemeColor(kColors[stage])});
}

}  // namespace common
