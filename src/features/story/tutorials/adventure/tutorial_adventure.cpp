/*
 * Builds the popup that plays a tutorial's scenario and ties it to the tutorial screen for one
 * step at a time. Prepare creates the popup and sets `loading`; Start awaits that scenario and
 * plays it from a label, and Resume continues it. Both run through PlayOver, which connects the
 * script's commands and the background's taps.
 */
#include "features/story/tutorials/adventure/tutorial_adventure.h"

#include "engine/errors.h"
#include "engine/scene/build.h"
#include "features/story/scenarios/popup_adventure.h"
#include "features/story/scenarios/scenario_view.h"
#include "features/story/tutorials/adventure/tutorial_command_player.h"
#include "features/story/tutorials/screen/tutorial_screen.h"
#include "scene/window/window.h"

namespace story {

using engine::Task;

void TutorialAdventure::Prepare(uint32_t scenarioId) {
  Instantiate();
  loading = AdventureAssetLoader::PrepareScenarioAsync(scenarioId);
}

void TutorialAdventure::Prepare(ScenarioPtr scenario) {
  Instantiate();
  // A finished task lets Start await a given scenario just like a loaded one.
  loading = engine::Finished(std::move(scenario));
}

void TutorialAdventure::Instantiate() {
  // Throws before `loading` is replaced. A second popup would also leave the first out of
  // Dispose's reach.
  if (adventure) throw engine::InvalidOperation("Already instantiated.");
  adventure = engine::Build<PopupAdventure>(&scene::Window::Instance().GetChild(scene::Window::Hierarchy::Tutorial));
}

ScenarioView& TutorialAdventure::View() const {
  if (!loading) throw engine::InvalidOperation("Is not initialized.");
  if (!adventure) throw engine::Cancelled();  // destroyed together with the window or the tutorial
  return adventure->View();
}

ScenarioParameters& TutorialAdventure::Parameters() const { return View().Player().Parameters(); }

Task<> TutorialAdventure::Start(TutorialScreen& screen, std::string label) {
  const ScenarioPtr scenario = co_await loading;
  // The lambda may capture by reference, because this coroutine's frame holds scenario and label
  // until the play ends.
  co_await PlayOver(screen, [&] { return View().StartScenario(scenario, label); });
}

Task<> TutorialAdventure::Resume(TutorialScreen& screen) {
  return PlayOver(screen, [this] { return View().ResumeScenario(); });
}

Task<> TutorialAdventure::PlayOver(TutorialScreen& screen, std::function<Task<>()> play) {
  ScenarioView& view = View();
  adventure->Object().SetParent(&screen.Object());  // so that the scenario hides with the tutorial screen
  // Copies `customFunc`, so SetCustomFunc must be called before the step starts. Reserved waits
  // begin empty in each step.
  const auto commands = std::make_shared<TutorialCommandPlayer>(screen, customFunc);
  view.Player().SetCommand("Tutorial", [commands, &view](ScenarioRow row) {
    view.CloseMessage();
    return commands->PlayAsync(std::move(row));
  });
  // The guard ends the subscription with the step, so taps between steps turn no pages.
  const rx::Guard taps(screen.Background().ObserveClick().Subscribe([&view](auto) { view.Input(); }));
  co_await play();
}

void TutorialAdventure::Dispose() {
  loading.Dispose();
  if (adventure) adventure->Object().Destroy();
}

}  // namespace story
