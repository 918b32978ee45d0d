// The steps of the battle tutorials. Each throws Cancelled if the battle is destroyed.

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
  // Points at a skill button. Returns when the skill has been played.
  engine::Task<> Attack(Screen& screen, Code skillButton) const;
  engine::Task<> WaitForSwitch(Screen& screen, Code switchButton) const;
  engine::Task<> WaitForFullAuto(Screen& screen) const;
  // Asks the server for an attack by the first enemy.
  engine::Task<> UseSkillAndWaitCompleted() const;
  // Asks the player to tap the second enemy. Does nothing if there is none.
  engine::Task<> TargetEnemy(Screen& screen) const;
  // Resumes each wave at its start. Never returns.
  engine::Task<> FreeUntilWave() const;

 private:
  std::shared_ptr<BattleCharacterController> Player() const;
  std::shared_ptr<ui::ITutorialEvent> CommandButton(Code code) const;

  std::shared_ptr<BattleTutorialEvent> event;
};

// Returns when `waves` has the value `wave`.
engine::Task<> UntilWave(const rx::ReactiveProperty<int>& waves, int wave);

}  // namespace battle
