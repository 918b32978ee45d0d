// The on-screen stick: while it is held, the player walks in one of sixteen directions.

#pragma once

#include "features/gvg/field/input/user_input.h"
#include "features/gvg/field/player_move.h"
#include "features/home/field/input/field_joystick.h"

namespace gvg {

class UserInputJoyStick : public engine::Component {
 public:
  void Initialize(UserInput& input, WarManager& manager, PlayerMove& route);
  // Locks the stick while the player builds or reads the map.
  void SetLock(bool locked);
  // Emits when the player grabs the stick.
  rx::Observable<rx::Unit> ObserveHold() const { return holds; }

 private:
  void Update() override;
  void Hold(int direction);
  void Release();

  engine::Ref<home::FieldJoystick> stick{this, "stick"};
  engine::Weak<UserInput> userInput;
  engine::Weak<WarManager> warManager;
  engine::Weak<PlayerMove> move;
  bool isLock = true;
  std::optional<int> sent;  // the direction that was sent to the server last
  double sentAt = 0;
  rx::Subject<rx::Unit> holds;
};

}  // namespace gvg
