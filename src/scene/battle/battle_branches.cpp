/*
 * Both scenes are entered again when the player comes back, and they decide by flags where to go.
 * The flags are in the argument rather than in the scene, so they must survive with it between
 * visits. The first visit jumps to the battle, a later one picks the way on.
 */
#include "scene/battle/battle_branches.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "scene/args/battle_args.h"
#include "scene/surroundings.h"

namespace scene {
namespace {

template <class T>
std::shared_ptr<T> BattleArgOf(const Scene& scene) {
  auto arg = scene.GetAnyArg<T>();
  if (!arg || !arg->battleSceneArg) throw engine::ArgumentNull("arg");
  return arg;
}

}  // namespace

std::optional<TransitionArg> ResumeBranch::Branch() {
  const auto arg = BattleArgOf<BattleResumeSceneArgs>(*this);
  const auto& battle = arg->battleSceneArg;
  // Cleared before the jump; otherwise the return would start the same battle again.
  if (std::exchange(arg->first, false)) {
    if (battle->response->gvgBattleFieldId == 0) return TransitionArg{State::Jump, "battle", battle};
    engine::LogInfo("Resume gvg battle");
    return TransitionArg{State::Jump, "battle_gvg", battle};
  }
  if (arg->second && Surroundings::Instance().isInPartyRoom()) {
    // Allows the lobby once; the visit after that goes on to the field.
    arg->second = false;
    return TransitionArg{State::Jump, "field_lobby"};
  }
  return TransitionArg{State::Next, "field_normal"};
}

std::optional<TransitionArg> RaidBranch::Branch() {
  const auto arg = BattleArgOf<BattleRaidSceneArgs>(*this);
  if (std::exchange(arg->first, false)) return TransitionArg{State::Jump, "battle", arg->battleSceneArg};
  if (Surroundings::Instance().isInPartyRoom()) return TransitionArg{State::Next, "field_lobby"};
  return TransitionArg{State::Back};
}

}  // namespace scene
