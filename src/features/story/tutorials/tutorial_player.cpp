#include "features/story/tutorials/tutorial_player.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "features/story/tutorials/adventure/tutorial_adventure.h"
#include "features/story/tutorials/screen/tutorial_screen.h"
#include "features/story/tutorials/visibility_handlers.h"

namespace story {

using engine::Task;

TutorialPlayer::TutorialPlayer(std::shared_ptr<const TutorialPlan> plan) : plan(std::move(plan)) {
  for (const auto& handler : this->plan->handlers) {
    subscriptions << handler->ObserveShow().Subscribe([this](auto) { CountHideRequest(-1); });
    subscriptions << handler->ObserveHide().Subscribe([this](auto) { CountHideRequest(1); });
  }
}

void TutorialPlayer::CountHideRequest(int change) {
  hideRequests += change;
  if (screen) screen->Object().SetActive(hideRequests <= 0);
}

Task<> TutorialPlayer::Play(engine::SceneObject& parent) {
  isPlaying = true;
  screen = engine::Build<TutorialScreen>(&parent);
  CountHideRequest(0);

  bool staysOnScreen = false;
  const rx::Guard end([&] {
    isPlaying = false;
    if (!staysOnScreen) Dispose();
  });
  const Task<> steps = PlaySteps();
  subscriptions << [steps] { steps.Dispose(); };
  try {
    co_await steps;
  } catch (...) {
    engine::LogException(std::current_exception());
    for (const auto& handler : plan->handlers) handler->Abandon();
    co_return;
  }
  if (plan->adventure) plan->adventure->Dispose();
  staysOnScreen = !plan->disposeAtPlayEnd;
}

Task<> TutorialPlayer::PlaySteps() {
  for (const TutorialSequence& step : plan->sequences) {
    if (!screen) throw engine::Cancelled();  // the step may have ended because the client closes
    co_await step(*screen);
  }
}

void TutorialPlayer::Dispose() {
  if (IsDisposed()) return;
  isDisposed = true;
  subscriptions.Dispose();
  if (plan->adventure) plan->adventure->Dispose();
  if (screen) screen->Object().Destroy();
}

rx::Observable<rx::Unit> TutorialPlayer::ObserveDisposed() {
  return isDisposed.Observe().Where(std::identity()).AsUnit();
}

}  // namespace story
