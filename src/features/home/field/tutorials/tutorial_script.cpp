/*
 * Builds a tutorial from the caller's steps, hands it to the window and waits until it is
 * disposed. PlayImportantMission uses the same path with steps of its own: an adventure, a guide
 * during which the back key handler is suspended, and the rest of the adventure.
 */
#include "features/home/field/tutorials/tutorial_script.h"

#include "engine/task/waits.h"
#include "features/story/tutorials/screen/tutorial_screen.h"
#include "features/story/tutorials/tutorial_builder.h"
#include "features/story/tutorials/visibility_handlers.h"
#include "scene/window/window.h"

namespace home {

engine::Task<> TutorialScript::Play(Steps addSteps) {
  rx::CompositeDisposable held;
  const auto backKey = story::TutorialBackKeyHandler::Handle(held);
  story::TutorialBuilder builder;
  // Disposal at the end of the play is what ends the wait below.
  addSteps(builder.SetDisposeAtPlayEnd(true).AddVisibilityHandlers({backKey}), backKey);
  const auto tutorial = builder.Build();
  // Disposes the tutorial when the coroutine's locals go, so cancelling the wait ends it too.
  held << [tutorial] { tutorial->Dispose(); };
  scene::Window::Instance().RequestTutorial(tutorial);
  co_await engine::Until([&] { return tutorial->IsDisposed(); });
}

engine::Task<> TutorialScript::PlayImportantMission(const pmaster::FunctionalTutorial& master) {
  // The steps keep master by reference, so it must outlive the returned task.
  return Play([&master](story::TutorialBuilder& builder, std::shared_ptr<story::TutorialBackKeyHandler> backKey) {
    const auto guide = [&master, backKey](story::TutorialScreen& screen) {
      return backKey->SuspendRoutine([&master, &screen] { return screen.LaunchGuide(master); });
    };
    builder.WithAdventure(kScenarioId).StartAdventure("ImportantMission").FromSequence(guide).ResumeAdventure();
  });
}

}  // namespace home
