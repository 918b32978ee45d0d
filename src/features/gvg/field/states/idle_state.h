// The field's normal mode: a tap on the ground walks there.

#pragma once

#include "features/gvg/field/input/user_input_joy_stick.h"
#include "features/gvg/session/state_machine.h"

namespace gvg {

class IdleState : public StateMachine {
 public:
  IdleState(UserInput& userInput, UserInputJoyStick& joystick, PlayerMove& move)
      : userInput(userInput), joystick(joystick), move(move) {}

  void OnStateEnter();

 private:
  void OnStateExit() override { joystick->SetLock(true); }
  void OnHitRaycast(const UserInput::Hits& hits) const;

  engine::Weak<UserInput> userInput;
  engine::Weak<UserInputJoyStick> joystick;
  engine::Weak<PlayerMove> move;
};

}  // namespace gvg
