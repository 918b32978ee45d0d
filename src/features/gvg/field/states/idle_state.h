// The field's normal state: a tap on the ground walks there, and a tap on an object opens its action menu.

#pragma once

#include "features/gvg/field/hud/action_button.h"
#include "features/gvg/field/hud/ui_manager.h"
#include "features/gvg/field/input/user_input_joy_stick.h"
#include "features/gvg/session/state_machine.h"

namespace gvg {

class IdleState : public StateMachine {
 public:
  IdleState(UserInput& userInput, UserInputJoyStick& joystick, PlayerMove& move, ActionButton& actionButton,
            UIManager& uiManager)
      : userInput(userInput), joystick(joystick), move(move), actionButton(actionButton), uiManager(uiManager) {}

  void OnStateEnter();

 private:
  void OnStateExit() override;
  void OnHitRaycast(const UserInput::Hits& hits) const;

  engine::Weak<UserInput> userInput;
  engine::Weak<UserInputJoyStick> joystick;
  engine::Weak<PlayerMove> move;
  engine::Weak<ActionButton> actionButton;
  engine::Weak<UIManager> uiManager;
};

}  // namespace gvg
