// Where the player character's stick vectors come from, one each frame.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"
#include "features/home/field/field_time.h"
#include "features/home/field/input/player_auto_move.h"

namespace home {

class EnterBuilding;
class FieldJoystick;
class FieldNpc;

// Only None lets taps start an automatic walk.
enum class FieldEventType { None, MapInEvent, RorizSettingItem };

class IPlayerInput {
 public:
  virtual ~IPlayerInput() = default;
  // On the ground plane, at most 1 long.
  virtual rx::Observable<glm::vec3> ObserverPadInput() const = 0;
};

// The on-screen stick, or the automatic walk while the stick is released.
class PlayerInput : public IPlayerInput, public engine::TaskOwner {
 public:
  PlayerInput(FieldTimePtr fieldTime, FieldJoystick& joystick);

  rx::Observable<glm::vec3> ObserverPadInput() const override { return stickInput; }
  void SetEvenType(FieldEventType type) { eventType = type; }
  void ObservePlayerPosition(FieldPlayer& player) { autoMove.ObservePlayerPosition(player); }
  // A tap on these walks the player there.
  void ObserverNpcTouch(FieldNpc& npc);
  void ObserverBuildingTouch(EnterBuilding& building);

 private:
  void Update();
  void WalkTo(ITouchObject& target, const engine::SceneObject& place);

  FieldTimePtr fieldTime;
  engine::Weak<FieldJoystick> joystick;
  FieldEventType eventType = FieldEventType::None;
  PlayerAutoMove autoMove;
  rx::Subject<glm::vec3> stickInput;
};

// For a player who only stands.
class PlayerInputDummy : public IPlayerInput {
 public:
  rx::Observable<glm::vec3> ObserverPadInput() const override;
};

}  // namespace home
