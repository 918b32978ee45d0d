#include "features/battle/hud/hud_widget.h"

#include "engine/loop/frame_loop.h"
#include "engine/ui/canvas.h"
#include "figures/time/time_manager.h"

namespace battle {

float HudWidget::FrameSeconds() { return static_cast<float>(engine::FrameLoop::Current().Time().delta); }

float HudWidget::BattleUiSeconds() { return FrameSeconds() * figures::TimeManager::NormalizedBattleUiScale(); }

void HudWidget::SetAlpha(float alpha) { Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(alpha); }

void HudWidget::SetScale(float scale) { Object().Transform().SetLocalScale({scale, scale, 1}); }

}  // namespace battle
