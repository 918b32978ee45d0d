/*
 * Changes the alpha of a black image frame by frame and switches the object off at alpha 0.
 */
#include "features/battle/stage/screen/screen_fade_view.h"

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "figures/time/time_manager.h"

namespace battle {

void ScreenFadeView::SetOpacity(float opacity) {
  fadeImage->SetColor({0, 0, 0, opacity});
  Object().SetActive(opacity > 0);
}

engine::Task<> ScreenFadeView::Fade(engine::Weak<ScreenFadeView> view, float goal, float seconds) {
  if (view->fadeImage->Color().a == goal) co_return;
  // The view can be destroyed during the wait for a frame, so it is tested again before each use.
  for (float time = 0; view && time < seconds;) {
    // With goal 0 and 2 seconds, a time of 0.5 gives alpha 0.75.
    view->SetOpacity(std::lerp(1 - goal, goal, time / seconds));
    co_await engine::NextFrame();
    time +=
        static_cast<float>(engine::FrameLoop::Current().Time().delta) * figures::TimeManager::NormalizedBattleUiScale();
  }
  if (view) view->SetOpacity(goal);
}

}  // namespace battle
