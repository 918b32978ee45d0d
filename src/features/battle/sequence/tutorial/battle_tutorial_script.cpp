/*
 * Builds the tutorial that accompanies a battle and keeps the server's hold on the battle in step
 * with it. Build picks a script by stage, adds the closing steps and gives the finished tutorial
 * to the window. The scripts are coroutines that alternate between talk, steps of
 * BattleTutorialSteps and switches sent to the server through Tell. The shared BattleTutorialEvent
 * carries the battle and the wave numbers, and its battle pointer can become null while a script
 * waits. If a script stops early, a handler releases the battle.
 */
#include "features/battle/sequence/tutorial/battle_tutorial_script.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/battle/flow/input/tutorial_interactor.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/sequence/battle_composition.h"
#include "features/battle/sequence/tutorial/battle_tutorial_steps.h"
#include "features/story/tutorials/adventure/tutorial_adventure.h"
#include "features/story/tutorials/tutorial_builder.h"
#include "features/story/tutorials/visibility_handlers.h"
#include "master/queries/presentation.h"
#include "realtime/events/raise_event.h"
#include "scene/window/window.h"

namespace battle {
namespace {

using engine::Task;
using master::TutorialStage;
using realtime::messages::TutorialType;
using story::TutorialAdventure;
using story::TutorialScreen;
using ui::TutorialEvCode;
using EventPtr = std::shared_ptr<BattleTutorialEvent>;

constexpr uint32_t kFirstPlayScenario = 350000001;

// One setting of the tutorial mode. The constants below name the combinations in use; kHold is the
// same setting as kFreePlay with the opposite value.
struct Switch {
  TutorialType type;
  bool isOn;
};
constexpr Switch kFreePlay{TutorialType::FreePlay, true}, kHold{TutorialType::FreePlay, false};
constexpr Switch kForceHits{TutorialType::ForceHit, true}, kAllowMisses{TutorialType::ForceHit, false};
constexpr Switch kNoCompensation{TutorialType::Compensation, false};

// Flattens the switches into pairs of type and value. {kAllowMisses, kFreePlay} becomes four
// numbers: ForceHit, 0, FreePlay, 1. The order of the switches is kept.
std::vector<int32_t> ParametersOf(std::initializer_list<Switch> switches) {
  std::vector<int32_t> parameters;
  for (const auto& [type, isOn] : switches) parameters.insert(parameters.end(), {static_cast<int32_t>(type), isOn});
  return parameters;
}

Task<> Tell(const EventPtr& event, std::initializer_list<Switch> switches) {
  for (const auto& [type, isOn] : switches) {
    // Mirrors the hold in the local field before the message is sent, so that both sides agree.
    // The other switches have no local counterpart here.
    if (type == TutorialType::FreePlay && event->battle) event->battle->field.isHeld = !isOn;
  }
  return TutorialInteractor::Tutorial(ParametersOf(switches));
}

// Expects a held battle, which AddSteps arranges, and releases it with the last call. Each Resume
// continues the talk where it paused, so the number and order of these calls have to match the
// scenario.
Task<> PlayDemo(EventPtr event, TutorialScreen& screen, TutorialAdventure& talk) {
  const BattleTutorialSteps steps(event);
  co_await Tell(event, {kForceHits});
  co_await steps.WaitForBattle();
  co_await talk.Start(screen, "DemoBattle");
  // Command numbers count from 0 and the button names from 1: number 2 belongs to
  // Battle_CommandSkillButton1_3, and number 0 below to Battle_CommandSkillButton2_1.
  co_await steps.WaitForCommandReady(2);
  co_await steps.Attack(screen, TutorialEvCode::Battle_CommandSkillButton1_3);
  co_await talk.Resume(screen);
  co_await steps.UseSkillAndWaitCompleted();
  co_await talk.Resume(screen);

  co_await steps.WaitForSwitch(screen, TutorialEvCode::Battle_SwitchButton2);
  co_await engine::Seconds(1);
  co_await steps.WaitForCommandReady(0);
  co_await talk.Resume(screen);
  co_await steps.Attack(screen, TutorialEvCode::Battle_CommandSkillButton2_1);
  co_await talk.Resume(screen);
  co_await Tell(event, {kNoCompensation, kAllowMisses, kFreePlay});
}

// Lets the player fight freely until `wave`, which the server holds at its start.
Task<> FreeUntilHeldWave(EventPtr event, TutorialScreen& screen, int wave) {
  screen.Free();
  // Two different signals are used. The hold is sent when the wave is about to start, and the
  // script goes on when it has started and the input is enabled.
  co_await UntilWave(event->willStartWave, wave);
  screen.Background().Active(true);
  co_await Tell(event, {kHold});
  co_await UntilWave(event->didStartWave, wave);
  // A destroyed battle ends this wait as well. The next step that calls Battle() then cancels the
  // script.
  co_await engine::Until([&event] { return !event->battle || event->battle->input.IsEnabled(); });
}

// Wave 1 teaches switching and skills, wave 2 targets, and wave 3 the auto mode.
Task<> PlayFirstBattle(EventPtr event, TutorialScreen& screen, TutorialAdventure& talk) {
  const BattleTutorialSteps steps(event);
  // The auto mode would play through the lessons on skills and targets, so its button stays locked
  // until wave 3.
  steps.Battle().uiView.optionView->SetAutoButtonInteractable(false);
  co_await UntilWave(event->didStartWave, 1);
  co_await Tell(event, {kForceHits});
  co_await talk.Start(screen, "Battle01");
  co_await steps.WaitForSwitch(screen, TutorialEvCode::Battle_SwitchButton2);
  co_await talk.Resume(screen);
  co_await steps.Attack(screen, TutorialEvCode::Battle_CommandSkillButton2_2);
  co_await talk.Resume(screen);
  co_await steps.WaitForSwitch(screen, TutorialEvCode::Battle_SwitchButton1);
  co_await engine::Seconds(1);
  co_await steps.Attack(screen, TutorialEvCode::Battle_CommandSkillButton1_3);
  co_await talk.Resume(screen);
  co_await steps.UseSkillAndWaitCompleted();
  co_await talk.Resume(screen);
  co_await Tell(event, {kAllowMisses, kFreePlay});

  co_await FreeUntilHeldWave(event, screen, 2);
  co_await talk.Resume(screen);
  co_await steps.TargetEnemy(screen);
  co_await talk.Resume(screen);
  // Ends the hold of wave 2. From here compensation is off, and this script doesn't turn it on
  // again.
  co_await Tell(event, {kNoCompensation, kFreePlay});

  co_await FreeUntilHeldWave(event, screen, 3);
  co_await talk.Resume(screen);
  // The interactor is stopped while the player learns the auto mode and started again before the
  // battle is released. The button has to be unlocked first, because WaitForFullAuto waits for a
  // tap on it.
  co_await TutorialInteractor::Stop();
  co_await screen.Background().FadeIn();
  steps.Battle().uiView.optionView->SetAutoButtonInteractable(true);
  co_await steps.WaitForFullAuto(screen);
  screen.HideAll();
  co_await TutorialInteractor::Start();
  co_await Tell(event, {kFreePlay});
}

// Runs after the balloon of wave 1. Free play is sent for that wave and once more when wave 2 has
// started, as FreeUntilWave does for its waves.
Task<> PlayThirdBattle(EventPtr event, TutorialScreen& screen) {
  const BattleTutorialSteps steps(event);
  co_await steps.TargetEnemy(screen);
  co_await Tell(event, {kFreePlay});
  screen.Free();
  steps.Battle().story.RequestTrigger(steps.Battle().field.CurrentWave().stageSequenceId);
  co_await UntilWave(event->didStartWave, 2);
  co_await Tell(event, {kFreePlay});
}

Task<> PlayFreeBattle(EventPtr event, TutorialScreen& screen) {
  const BattleTutorialSteps steps(event);
  screen.Free();
  // This loop has no end of its own, so the script runs until the tutorial is disposed or the
  // battle is gone.
  co_await steps.FreeUntilWave();
}

// Returns false if the stage has no tutorial.
bool AddSteps(story::TutorialBuilder& builder, uint32_t stageId, const EventPtr& event,
              rx::CompositeDisposable& owner) {
  if (stageId == TutorialStage::DemoId || stageId == TutorialStage::Battle1()) {
    const auto script = stageId == TutorialStage::DemoId ? PlayDemo : PlayFirstBattle;
    // The scripts of these two stages must therefore send kFreePlay at some point, or the battle
    // stays held.
    event->battle->field.isHeld = true;  // the server holds the battle from its start
    builder.AddVisibilityHandlers({story::TutorialBackKeyHandler::Handle(owner)})
        .WithAdventure(kFirstPlayScenario)
        .FromAdventureSequence(std::bind_front(script, event));
  } else if (stageId == TutorialStage::At(3)) {
    // The balloon waits for wave 1, since the background would otherwise fade in before the battle
    // has begun.
    builder.FromSequence([event](TutorialScreen&) { return UntilWave(event->didStartWave, 1); })
        .FadeInBackground(0.5)
        .SetupNavigation(story::BalloonPreset::LeftBottom(), story::NavigatorPreset::Of(1))
        .LoopNavigation("Tutorial/Battle03_{0}", 1, 1)
        .FadeOutBackground()
        .FromSequence(std::bind_front(PlayThirdBattle, event));
  } else if (stageId == TutorialStage::At(6) || stageId == TutorialStage::At(9) ||
             stageId == TutorialStage::Battle5()) {
    // Assigned for the three stages of this branch, but true for Battle5 alone.
    event->isDisableVictoryDirector = stageId == TutorialStage::Battle5();
    builder.FromSequence(std::bind_front(PlayFreeBattle, event));
  } else {
    return false;
  }
  return true;
}

}  // namespace

// The event must have a battle. The result owns the tutorial and the back key handler, and
// disposing it ends both.
rx::Disposable BattleTutorialScript::Build(uint32_t stageId,
                                           std::shared_ptr<story::IVisibilityHandler> multiplayHandler,
                                           const EventPtr& event) {
  const auto owned = std::make_shared<rx::CompositeDisposable>();
  story::TutorialBuilder builder;
  if (!AddSteps(builder, stageId, event, *owned)) {
    engine::LogWarning(engine::Format("Not a tutorial stage. stage id:{0}.", stageId));
    return {};
  }
  // The demo is the one tutorial that leaves the menu button as it is.
  if (stageId != TutorialStage::DemoId) event->battle->uiView.optionView->SetMenuButtonInteractable(false);

  // Resumes the battle even if the script fails.
  const auto hasEnded = std::make_shared<bool>();
  // The action is the last step, so the flag becomes true when the script has run to its end. The
  // handler below uses it to tell an ending from an abort.
  builder.AddVisibilityHandlers({std::move(multiplayHandler)}).Free().FromAction([hasEnded] { *hasEnded = true; });
  const auto tutorial = builder.Build();
  *owned << tutorial->ObserveDisposed().Subscribe([event, hasEnded](auto) {
    // After a complete script the battle has been released already, and a destroyed battle has
    // nothing to release.
    if (*hasEnded || !event->battle) return;
    event->battle->uiView.optionView->SetAutoButtonInteractable(true);
    // Does by hand what Tell does for free play: it clears the local hold and sends the same
    // parameters. It is a direct event because nothing can be awaited in this callback.
    event->battle->field.isHeld = false;
    realtime::RaiseEvent::SendSelf(realtime::EvCode::Tutorial, ParametersOf({kFreePlay}));
  });
  *owned << [tutorial] { tutorial->Dispose(); };
  scene::Window::Instance().RequestTutorial(tutorial);
  return rx::Disposable([owned] { owned->Dispose(); });
}

}  // namespace battle
