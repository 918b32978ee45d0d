/*
 * Finds the deepest active state and leaves a chain of states from the deepest up, so each exit
 * hook runs while its parent is still active.
 */
#include "features/gvg/session/state_machine.h"

namespace gvg {

StateMachine* StateMachine::GetActiveState() const {
  StateMachine* state = currentSubState;
  while (state && state->currentSubState) state = state->currentSubState;
  return state;
}

void StateMachine::LeaveSubState() {
  StateMachine* const left = currentSubState;
  if (!left) return;
  left->LeaveSubState();
  left->OnStateExit();
  left->disposable.Clear();
  currentSubState = nullptr;
}

}  // namespace gvg
