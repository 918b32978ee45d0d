/*
 * Looks up the stage of the argument and starts the task that fits its type: entering a battle or
 * loading a story. PrepareAsync doesn't wait for that task, so the scene can appear meanwhile; the
 * task itself moves on to the next scene when it has finished. The scene's name decides between
 * the introduction's variant and the tutorial's.
 */
#include "scene/battle/stage_loading.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "scene/args/battle_args.h"
#include "scene/args/start_args.h"
#include "scene/args/story_args.h"
#include "scene/surroundings.h"

namespace scene {

engine::Task<> StageLoading::PrepareAsync(RootBehaviour&) {
  enum StageType { Battle = 1, Adventure = 2, FreeBattle = 3 };

  const auto arg = GetAnyArg<StageArg>();
  const auto stage = arg ? master::Find<pmaster::Stage>(arg->stageId) : nullptr;
  if (!stage) throw engine::ArgumentError(engine::Format("Stage not found {0}", arg ? arg->stageId : 0), "stageId");

  // Only the lowest byte holds the type: 0x102 gives 2, an adventure. The error below reports the
  // full value.
  const uint32_t type = stage->type() & 0xff;
  if (type == Battle || type == FreeBattle) {
    RunOrLeave(TransitionBattleAsync(*stage));
  } else if (type == Adventure) {
    RunOrLeave(TransitionAdventureAsync(*stage));
  } else {
    throw engine::ArgumentError(engine::Format("Invalid stage type. id:{0} type:{1}.", stage->id(), stage->type()),
                                "stage");
  }
  return engine::Finished();
}

engine::Task<> StageLoading::TransitionBattleAsync(const pmaster::Stage& stage) {
  const auto entry = IsIntro() ? Surroundings::Entry::Demo : Surroundings::Entry::Tutorial;
  const auto battle = co_await Surroundings::Instance().enterBattle(stage, entry);
  Transition::Next(IsIntro() ? "intro_battle_top" : "tutorial_battle_top", battle);
}

// The stage is a reference that is read again after the wait, so it must outlive the task.
engine::Task<> StageLoading::TransitionAdventureAsync(const pmaster::Stage& stage) {
  const auto story = co_await Surroundings::Instance().loadScenario(stage.scenario_id());
  if (IsIntro()) {
    story->isAuto = true;
  } else {
    story->stageMasterId = stage.id();
  }
  Transition::Next(IsIntro() ? "adventure" : "tutorial_adventure", story);
}

}  // namespace scene
