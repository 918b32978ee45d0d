/*
 * Runs battles with a tutorial and decides where the player goes when one closes. BattleTopBase
 * marks the battle as a tutorial, replaces the reconnection and attaches the script once the
 * battle is built. The two final classes intercept the transition that the scene asks for and
 * either let it pass, replace it or enter the same stage again. Stage id 0 means that there is no
 * battle, and then nothing is repeated.
 */
#include "features/battle/sequence/scenes/tutorial_battle_scenes.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/sequence/tutorial/battle_tutorial_script.h"
#include "features/story/tutorials/visibility_handlers.h"
#include "master/look_up.h"
#include "master/queries/presentation.h"
#include "pmaster/stage.pb.h"
#include "realtime/events/raise_event.h"
#include "scene/action_logs/tutorial_step_action_log.h"
#include "scene/args/battle_args.h"
#include "scene/surroundings.h"

namespace battle {
namespace {

using master::TutorialStage;
using scene::State;
using scene::Surroundings;
using scene::TransitionArg;
using scene::TutorialStepActionLog;

// Returns 0 if the scene was opened without a battle. Then the player may leave it.
uint32_t StageIdOf(const scene::Scene& visit) {
  const auto arg = visit.GetAnyArg<scene::BattleSceneArgs>();
  return arg ? arg->response->stageId : 0;
}

// Takes its parameters by value, because the coroutine is suspended while the battle is entered
// and the caller's objects may be gone by then. The result leads to a scene of the same name with
// the new battle as its argument.
engine::Task<TransitionArg> EnterAgain(uint32_t stageId, Surroundings::Entry entry, std::string name) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  if (!stage) throw engine::ArgumentError(engine::Format("Stage not found {0}", stageId), "stageId");
  const auto battle = co_await scene::Surroundings::Instance().enterBattle(*stage, entry);
  co_return TransitionArg{State::Next, name, battle};
}

rx::Observable<TransitionArg> FightAgain(const scene::Scene& visit, Surroundings::Entry entry) {
  return engine::FromTask<TransitionArg>(
      [stage = StageIdOf(visit), entry, name = std::string(visit.Name())] { return EnterAgain(stage, entry, name); });
}

}  // namespace

BattleTopBase::BattleTopBase(Visit visit) : Top(std::move(visit)) {
  tutorialEvent->isTutorial = true;
  if (!autoReconnect) return;  // the scene was opened without a battle
  multiplayHandler = std::make_shared<story::MultiplayHandler>();
  // One object serves twice: as the reconnection that the battle receives, and as the visibility
  // handler that the tutorial script receives. It must be in place before PrepareAsync moves
  // autoReconnect away.
  autoReconnect = multiplayHandler;
}

engine::Task<> BattleTopBase::PrepareAsync(scene::RootBehaviour& root) {
  co_await Top::PrepareAsync(root);
  // The script uses the battle without checking it. The battle is missing if, for example, a
  // replaced root made the preparation return early.
  if (tutorialEvent->battle)
    Subscriptions() << BattleTutorialScript::Build(StageIdOf(*this), multiplayHandler, tutorialEvent);
}

engine::Task<> IntroBattleTop::PrepareAsync(scene::RootBehaviour& root) {
  if (StageIdOf(*this) == 0) return BattleTopBase::PrepareAsync(root);
  // Subscribes before the preparation, so that an exit event during the loading is noticed too.
  Subscriptions() << realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::BattleExit).Subscribe([this](auto&) {
    exit = true;
  });
  return BattleTopBase::PrepareAsync(root);
}

engine::Task<> IntroBattleTop::PostAsync(scene::RootBehaviour&) {
  TutorialStepActionLog::Send(proto::ActionlogTutorialStep::BattleStart);
  return engine::Finished();
}

rx::Observable<TransitionArg> IntroBattleTop::ObserveTransition() {
  return Scene::ObserveTransition().SelectMany([this](const TransitionArg&) -> rx::Observable<TransitionArg> {
    // Without the server's exit event the player has left early and fights again, whatever
    // transition was asked for. After it, the step is logged and the scene goes back.
    if (!exit && StageIdOf(*this) != 0) return FightAgain(*this, Surroundings::Entry::Demo);
    TutorialStepActionLog::Send(proto::ActionlogTutorialStep::Battle);
    return rx::Return(TransitionArg{State::Back});
  });
}

rx::Observable<TransitionArg> TutorialBattleTop::ObserveTransition() {
  const uint32_t stage = StageIdOf(*this);
  return Scene::ObserveTransition().SelectMany(
      [this, stage](const TransitionArg& asked) -> rx::Observable<TransitionArg> {
        if (stage == 0) return rx::Return(asked);
        if (stage == TutorialStage::DemoId) {
          engine::LogError(engine::Format("Demo stage {0}", stage));
          return rx::Return(asked);
        }
        // This test precedes those for single stages, so going back repeats any tutorial battle
        // except the demo. In Battle5, for example, Back enters the battle again, while any other
        // request ends in Back.
        if (asked.nextState == State::Back) return FightAgain(*this, Surroundings::Entry::Tutorial);
        if (stage == TutorialStage::Battle1())
          return rx::Return(TransitionArg{State::Next, "tutorial_battle_result", asked.nextArg});
        if (stage == TutorialStage::Battle5()) return rx::Return(TransitionArg{State::Back});
        return rx::Return(asked);
      });
}

}  // namespace battle
