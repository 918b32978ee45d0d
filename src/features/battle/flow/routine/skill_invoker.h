// Shows the hits of a skill in time with its action: a unit at each hit moment, and the remaining units at its end.

#pragma once

#include <functional>
#include <vector>

#include "engine/rx/observable.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

class BattleFieldData;
struct SkillData;

// The functions of the character that uses the skill.
struct SkillPerformer {
  // Starts the action. It calls `onHit` at each hit moment.
  std::function<void(std::function<void()> onHit)> execute;
  // Emits changes of the character's action state after `execute`. The first change ends the skill.
  rx::Observable<rx::Unit> stateChanged;
  std::function<void()> completed;
};

struct SkillInvoker {
  // Starts with the subscription. Emits each unit once, in order, and completes. If several units deal damage, the
  // targets stay alive on the screen until the last of these.
  static rx::Observable<std::vector<realtime::messages::HitEffect>> InvokeAsObservable(
      const SkillData& skill, std::vector<realtime::messages::SkillUnit> units, const BattleFieldData& field,
      SkillPerformer source);
};

}  // namespace battle
