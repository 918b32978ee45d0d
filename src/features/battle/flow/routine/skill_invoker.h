// Times a skill's hits to its action: one unit at each hit moment, and the rest when the action ends.

#pragma once

#include <functional>
#include <vector>

#include "engine/rx/observable.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

class BattleFieldData;
struct SkillData;

// The acting character's side of one skill.
struct SkillPerformer {
  // Starts the action with super armour on; the action calls `onHit` at each of its hit moments.
  std::function<void(std::function<void()> onHit)> execute;
  // Later changes of the character's action state. Subscribed after `execute`; the first one ends the skill.
  rx::Observable<rx::Unit> stateChanged;
  std::function<void()> completed;
};

struct SkillInvoker {
  // Starts at subscription. Emits every unit once and in order, then completes. While several units deal damage, the
  // targets of the first one don't die on screen before the last.
  static rx::Observable<std::vector<realtime::messages::HitEffect>> InvokeAsObservable(
      const SkillData& skill, std::vector<realtime::messages::SkillUnit> units, const BattleFieldData& field,
      SkillPerformer source);
};

}  // namespace battle
