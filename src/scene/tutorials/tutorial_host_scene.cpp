/*
 * Creates a tutorial during preparation, plays it once when no dialog is open, and disposes it
 * with the scene's subscriptions.
 */
#include "scene/tutorials/tutorial_host_scene.h"

#include "engine/task/waits.h"
#include "scene/surroundings.h"
#include "scene/window/elements.h"
#include "scene/window/window.h"

namespace scene {

engine::Task<> TutorialHostScene::PrepareAsync(RootBehaviour& root) {
  if (const Script script = MakeScript()) tutorial = Surroundings::Instance().buildTutorial(script, *this, root);
  if (tutorial) Subscriptions() << [tutorial = tutorial] { tutorial->Dispose(); };
  return engine::Finished();
}

engine::Task<> TutorialHostScene::PostAsync(RootBehaviour&) {
  co_await engine::NextFrame();
  // Runs separately, so PostAsync() completes without waiting for the dialogs.
  Run(PlayWhenFree());
}

// Wait until dialogs are closed, as a tutorial also blocks taps on dialogs below it.
engine::Task<> TutorialHostScene::PlayWhenFree() {
  co_await engine::FirstOf(Window::Instance().ObserveDialogActiveChanged().Where(std::logical_not()));
  Play();
}

void TutorialHostScene::Play() {
  // A subclass may have called Play() already; the flag makes the later call from PlayWhenFree()
  // do nothing. The pointer stays set, as IsTeaching() needs it.
  if (tutorial && !std::exchange(hasPlayed, true)) Window::Instance().RequestTutorial(tutorial);
}

bool TutorialHostScene::IsTeaching() const { return tutorial && !tutorial->IsDisposed(); }

}  // namespace scene
