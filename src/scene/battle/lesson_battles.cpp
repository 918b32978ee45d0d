/*
 * Wraps the transitions of two battle scenes, so that a player who leaves too early gets a new
 * battle on the same stage. Each override takes what the base class's ObserveTransition emits and
 * replaces it with a retry, a fixed destination or the original request. A retry enters the battle
 * anew and then goes to the scene of the same name with the new battle as its argument.
 */
#include "scene/battle/lesson_battles.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "master/master_cache.h"
#include "master/queries/presentation.h"
#include "realtime/events/raise_event.h"
#include "scene/action_logs/tutorial_step_action_log.h"
#include "scene/args/battle_args.h"
#include "scene/surroundings.h"

namespace scene {
namespace {

using master::TutorialStage;

// None when the scene was opened without a battle, and then everybody may leave.
uint32_t StageIdOf(const Scene& scene) {
  const auto arg = scene.GetAnyArg<BattleSceneArgs>();
  return arg ? arg->response->stageId : 0;
}

// The name is taken by value because the coroutine still needs it after the wait, when the
// caller's string may be gone.
engine::Task<TransitionArg> EnterAgain(uint32_t stageId, Surroundings::Entry entry, std::string name) {
  const auto stage = master::MasterCache::GetStage(stageId);
  if (!stage) throw engine::ArgumentError(engine::Format("Stage not found {0}", stageId), "stageId");
  const auto battle = co_await ClientSurroundings().enterBattle(*stage, entry);
  co_return TransitionArg{State::Next, name, battle};
}

rx::Observable<TransitionArg> FightAgain(const Scene& scene, Surroundings::Entry entry) {
  // Stage and name are copied out of the scene now, so the task doesn't depend on the scene later.
  return engine::FromTask<TransitionArg>(
      [stage = StageIdOf(scene), entry, name = std::string(scene.Name())] { return EnterAgain(stage, entry, name); });
}

}  // namespace

engine::Task<> IntroBattleTop::PrepareAsync(RootBehaviour&) {
  if (StageIdOf(*this) == 0) return engine::Finished();
  // Must be subscribed before the player can leave, as only this event sets `exit`. Without it,
  // ObserveTransition treats the end of the battle as leaving early.
  Subscriptions() << realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::BattleExit).Subscribe([this](auto&) {
    exit = true;
  });
  return engine::Finished();
}

engine::Task<> IntroBattleTop::PostAsync(RootBehaviour&) {
  TutorialStepActionLog::Send(proto::ActionlogTutorialStep::BattleStart);
  return engine::Finished();
}

rx::Observable<TransitionArg> IntroBattleTop::ObserveTransition() {
  return Scene::ObserveTransition().SelectMany([this](const TransitionArg&) -> rx::Observable<TransitionArg> {
    // Checked when the transition arrives, not when it is observed, so an exit event during the
    // battle still counts. Whatever was asked for, the result is either a new battle or
    // State::Back.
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
        // Has to come before the checks for single stages: going back from Battle5 means another
        // try, while any other transition from it becomes State::Back below.
        if (asked.nextState == State::Back) return FightAgain(*this, Surroundings::Entry::Tutorial);
        if (stage == TutorialStage::Battle1())
          return rx::Return(TransitionArg{State::Next, "tutorial_battle_result", asked.nextArg});
        if (stage == TutorialStage::Battle5()) return rx::Return(TransitionArg{State::Back});
        return rx::Return(asked);
      });
}

}  // namespace scene
