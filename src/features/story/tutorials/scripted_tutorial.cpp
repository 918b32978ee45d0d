#include "features/story/tutorials/scripted_tutorial.h"

#include "app/stored_data/player_queries.h"
#include "engine/task/waits.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/story/chapters/dungeon_story_root_behaviour.h"
#include "features/story/chapters/dungeon_tutorial_script.h"
#include "features/story/tutorials/adventure/tutorial_adventure.h"
#include "features/story/tutorials/tutorial_builder.h"
#include "features/story/tutorials/visibility_handlers.h"
#include "master/queries/presentation.h"
#include "net/api/app_api.h"
#include "scene/navigation/scene.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"

namespace story {
namespace {

using client::TutorialStep;
using engine::Task;
using ui::TutorialEventSystem;

Task<> PointStep(TutorialScreen& screen, TutorialStep::Target point) {
  const Task<> happened =
      point.until() ? engine::EndOf(TutorialEventSystem::ObserveTakeOne(point.until())) : engine::Finished();
  co_await screen.PointToAndWaitEvent(TutorialEventSystem::Get(point.at()),
                                      schema::Known<ScreenMask::Shape>(point.shape()),
                                      schema::Known<engine::Anchor>(point.anchor()));
  if (point.fades_out()) co_await screen.Background().FadeOut();
  co_await screen.WaitForNotification(happened);
}

Task<> LaunchCarousel(const TutorialStep::Carousel& carousel) {
  const auto id = schema::Known<proto::FunctionalTutorialID::Enum>(carousel.tutorial());
  return common::CarouselDialogLauncher::LaunchWithStep(*master::TutorialMaster::FindByPk(id), carousel.step());
}

// The step that the server has is never lowered.
Task<> RaiseTutorialStep(TutorialStep::Carousel progress) {
  const auto id = schema::Known<proto::FunctionalTutorialID::Enum>(progress.tutorial());
  if (app::GetFunctionalTutorialStep(app::StoredContext::Instance(), id) < progress.step())
    co_await net::FunctionalTutorialApi::Set(id, progress.step());
}

// Dialogs are below the tutorial screen, so its background lets taps through meanwhile.
Task<> WhileBackgroundIsOff(TutorialScreen& screen, Task<> dialog) {
  const bool wasActive = screen.Background().IsActive();
  screen.Background().Active(false);
  co_await dialog;
  screen.Background().Active(wasActive);
}

class ScriptTranslator {
 public:
  ScriptTranslator(const client::Tutorial& script, scene::Scene& scene, scene::RootBehaviour& root)
      : scene(scene), root(root) {
    builder.SetDisposeAtPlayEnd(true).AddVisibilityHandlers({backKey});
    if (script.leaves_back_key()) backKey->Dispose();
    if (script.scenario() != 0) builder.WithAdventure(script.scenario());
    for (const TutorialStep& step : script.steps()) Add(step);
  }

  std::shared_ptr<TutorialPlayer> Build() const { return builder.Build(); }

 private:
  TutorialBuilder& Add(const TutorialStep& step) {
    switch (step.step_case()) {
      case TutorialStep::kWait:
        return builder.WaitForSeconds(step.wait());
      case TutorialStep::kBackground:
        return AddBackground(step.background());
      case TutorialStep::kNavigator:
        return AddNavigator(step.navigator());
      case TutorialStep::kPoint:
        return builder.FromSequence(
            [point = step.point()](TutorialScreen& screen) { return PointStep(screen, point); });
      case TutorialStep::kWaitFor:
        return builder.FromSequence([code = step.wait_for()](TutorialScreen& screen) {
          return screen.WaitForNotification(engine::EndOf(TutorialEventSystem::ObserveTakeOne(code)));
        });
      case TutorialStep::kStartScenario:
        return builder.StartAdventure(step.start_scenario());
      case TutorialStep::kTellScenario:
        return AddFact(step.tell_scenario());
      case TutorialStep::kResumeScenario:
        return builder.ResumeAdventure();
      case TutorialStep::kCarousel:
        return AddDialog([carousel = step.carousel()] { return LaunchCarousel(carousel); });
      case TutorialStep::kSetStep:
        return builder.FromSequence(
            [progress = step.set_step()](TutorialScreen&) { return RaiseTutorialStep(progress); });
      case TutorialStep::kAlert:
        return AddDialog(
            [term = step.alert()] { return ui::Inform(app::LocalizedFormatString(term), app::Term("OK")); });
      case TutorialStep::kEnterBattle:
        return AddBattleEntry();
      case TutorialStep::kFreeBackKey:
        return builder.FromAction([backKey = backKey] { backKey->Dispose(); });
      case TutorialStep::kDone:
        return builder.FromAction([&scene = scene] { scene.Done(); });
      case TutorialStep::STEP_NOT_SET:
        break;
    }
    throw engine::FormatError("The tutorial of " + std::string(scene.Name()) + " has an empty step.");
  }

  TutorialBuilder& AddBackground(TutorialStep::Background change) {
    if (change == TutorialStep::FadeIn) return builder.FadeInBackground();
    if (change == TutorialStep::FadeOut) return builder.FadeOutBackground();
    if (change == TutorialStep::Free) return builder.Free();
    return builder.ActiveBackground(change == TutorialStep::On);
  }

  TutorialBuilder& AddNavigator(const TutorialStep::Navigator& talk) {
    builder.SetupNavigation(talk.on_the_right() ? BalloonPreset::RightBottom() : BalloonPreset::LeftBottom(),
                            NavigatorPreset::Of(talk.who()));
    if (talk.lines() == 0) return builder.LoopNavigation(talk.term(), 1, 1);
    const int first = 1 + static_cast<int>(talk.skipped_lines());
    return builder.LoopNavigation(talk.term() + "_{0}", first, static_cast<int>(talk.lines()));
  }

  TutorialBuilder& AddFact(const TutorialStep::Fact& fact) {
    return builder.FromAdventureAction([fact, &root = root](TutorialAdventure& adventure) {
      ScenarioParameters& parameters = adventure.Parameters();
      if (fact.has_text()) return parameters.SetText(fact.name(), fact.text());
      if (fact.has_flag()) return parameters.SetFlag(fact.name(), fact.flag());
      parameters.SetFlag(fact.name(), dynamic_cast<items::BlacksmithRootBehaviour&>(root).BaseEquipmentId() != 0);
    });
  }

  TutorialBuilder& AddBattleEntry() {
    const auto entry = std::make_shared<DungeonTutorialBattleEntryPresenter>();
    dynamic_cast<DungeonStoryRootBehaviour&>(root).SetBattleEntryPresenter(entry);
    builder.AddVisibilityHandlers({entry});
    return builder.FromSequence([entry](TutorialScreen& screen) { return TakeUntilEntrySucceeded(screen, entry); });
  }

  TutorialBuilder& AddDialog(std::function<Task<>()> open) {
    return builder.FromSequence([open = std::move(open), backKey = backKey](TutorialScreen& screen) {
      return WhileBackgroundIsOff(screen, backKey->SuspendRoutine(open));
    });
  }

  scene::Scene& scene;
  scene::RootBehaviour& root;
  const std::shared_ptr<TutorialBackKeyHandler> backKey = TutorialBackKeyHandler::Handle(scene.Subscriptions());
  TutorialBuilder builder;
};

}  // namespace

std::shared_ptr<scene::ITutorial> BuildScriptedTutorial(const client::Tutorial& script, scene::Scene& scene,
                                                        scene::RootBehaviour& root) {
  return ScriptTranslator(script, scene, root).Build();
}

}  // namespace story
