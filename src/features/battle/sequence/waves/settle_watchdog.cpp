/*
 * Checks in each frame whether the battle has settled: no reserved operations, no stop-motion
 * camera, and the state of each given character completed. The normal routine allows two rounds of
 * waiting, and each round that runs out writes a report and tries to free characters. The demo
 * routine polls the same condition.
 */
#include "features/battle/sequence/waves/settle_watchdog.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/flow/routine/main_routine.h"
#include "features/battle/sequence/battle_composition.h"
#include "figures/time/time_manager.h"

namespace battle {
namespace {

bool IsSettled(const BattleComposition& battle, const IMainRoutine& mainRoutine,
               const std::vector<ControllerPtr>& characters) {
  return mainRoutine.ReserveOperationCount() == 0 && !battle.camera.IsStopMotionCamera() &&
         std::ranges::all_of(characters, &BattleCharacterController::IsCharacterStateCompleted);
}

// `isRecover` is false in the first report. In the second it is true: the battle hasn't settled
// although the first round has tried to free the characters.
void ReportUnsettled(const BattleComposition& battle, const IMainRoutine& mainRoutine, bool isRecover) {
  std::string log = engine::Format("reserve count:{0} camera is vanish:{1}  recovered:{2}\n",
                                   mainRoutine.ReserveOperationCount(), battle.camera.IsStopMotionCamera(), isRecover);
  for (const auto& character : battle.supplier.CharacterControllers()) character->AppendCharacterStateLog(log);
  engine::LogError(log);
}

// Ends a dash of a living character. A dead one that isn't in a death state yet gets its death
// through OnDead; other characters are left as they are.
void FreeIfStuck(BattleCharacterController& character) {
  const BattleCharacterCore& core = character.ActiveCharacter();
  if (!core.Data().IsDead()) {
    if (core.IsState(CharacterState::Dash)) character.OnDashEnd();
  } else if (!figures::CharacterStateName::IsDeadStateName(core.CurrentStateName())) {
    character.OnDead(core.Data().deckIndex);
  }
}

}  // namespace

engine::Task<> CheckBattleRoutine(BattleComposition& battle, const IMainRoutine& mainRoutine) {
  constexpr double kPatience = 15;
  for (const bool isRecover : {false, true}) {
    for (double elapsed = 0; elapsed < kPatience;) {
      if (IsSettled(battle, mainRoutine, battle.supplier.CharacterControllers())) co_return;
      co_await engine::NextFrame();
      // At a logic scale of 2, a round ends after 7.5 seconds of frame time. At 0 no time is
      // counted, so a halted battle isn't reported as stuck.
      elapsed += figures::TimeManager::NormalizedBattleLogicScale() * engine::FrameLoop::Current().Time().delta;
    }
    ReportUnsettled(battle, mainRoutine, isRecover);
    for (const auto& character : battle.supplier.CharacterControllers()) FreeIfStuck(*character);
  }
}

engine::Task<> CheckDemoBattleRoutine(BattleComposition& battle, const IMainRoutine& mainRoutine) {
  co_await engine::Until([&] { return IsSettled(battle, mainRoutine, battle.Allies()); });
}

}  // namespace battle
