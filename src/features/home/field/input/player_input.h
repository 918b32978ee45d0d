// Sources of the stick vectors that move the player's character, one per frame.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"
#include "features/home/field/field_time.h"
#include "features/home/field/input/player_auto_move.h"

namespace home {

class EnterBuilding;
class FieldJoystick;
class FieldNpc;

// Taps start an automatic walk only for None.
enum class FieldEventType { None, MapInEvent, RorizSettingItem };

class IPlayerInput {
 public:
  virtual ~IPlayerInput() = default;
  // Emits the direction on the ground plane, with a length of at most 1.
  virtual rx::Observable<glm::vec3> ObserverPadInput() const = 0;
};

// The on-screen joystick; while it is released, the automatic walk.
class PlayerInput : public IPlayerInput, public engine::TaskOwner {
 public:
  PlayerInput(FieldTimePtr fieldTime, FieldJoystick& joystick);

  rx::Observable<glm::vec3> ObserverPadInput() const override { return stickInput; }
  void SetEvenType(FieldEventType type) { eventType = type; }
  void ObservePlayerPosition(FieldPlayer& player) { autoMove.ObservePlayerPosition(player); }
  // A tap on these objects makes the player walk there.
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

// For characters that never walk.
class PlayerInputDummy : public IPlayerInput {
 public:
  rx::Observable<glm::vec3> ObserverPadInput() const override;
};

}  // namespace home
