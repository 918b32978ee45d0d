// The on-screen stick: the player walks in one of sixteen directions for as long as it is held.

#pragma once

#include "features/gvg/field/input/user_input.h"
#include "features/gvg/field/player_move.h"
#include "features/home/field/input/field_joystick.h"

namespace gvg {

class UserInputJoyStick : public engine::Component {
 public:
  void Initialize(UserInput& input, WarManager& manager, PlayerMove& route);
  // Only while the player may walk: not while building or reading the map.
  void SetLock(bool locked);
  // The player takes hold of it.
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
  std::optional<int> sent;  // the direction that the server knows
  double sentAt = 0;
  rx::Subject<rx::Unit> holds;
};

}  // namespace gvg
