// What the battle tutorials are made of. Each step throws Cancelled once the battle is destroyed.

#pragma once

#include "engine/task/task.h"
#include "features/battle/sequence/battle_tutorial_event.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace story {
class TutorialScreen;
}

namespace battle {

class BattleCharacterController;

class BattleTutorialSteps {
 public:
  using Code = ui::TutorialEvCode::Enum;
  using Screen = story::TutorialScreen;

  explicit BattleTutorialSteps(std::shared_ptr<BattleTutorialEvent> event) : event(std::move(event)) {}

  BattleComposition& Battle() const;

  engine::Task<> WaitForBattle() const;
  engine::Task<> WaitForCommandReady(uint32_t number) const;
  // Points at a skill button, and ends when the skill has been played.
  engine::Task<> Attack(Screen& screen, Code skillButton) const;
  engine::Task<> WaitForSwitch(Screen& screen, Code switchButton) const;
  engine::Task<> WaitForFullAuto(Screen& screen) const;
  // Has the server let the first enemy strike.
  engine::Task<> UseSkillAndWaitCompleted() const;
  // Asks for a tap on the second enemy, if there is one.
  engine::Task<> TargetEnemy(Screen& screen) const;
  // Frees each wave as it starts, and never ends.
  engine::Task<> FreeUntilWave() const;

 private:
  std::shared_ptr<BattleCharacterController> Player() const;
  std::shared_ptr<ui::ITutorialEvent> CommandButton(Code code) const;

  std::shared_ptr<BattleTutorialEvent> event;
};

// Ends when `waves` is at that wave, at once if it is now.
engine::Task<> UntilWave(const rx::ReactiveProperty<int>& waves, int wave);

}  // namespace battle
