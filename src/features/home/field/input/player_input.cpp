#include "features/home/field/input/player_input.h"

#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "features/home/field/input/field_joystick.h"
#include "features/home/field/npcs/field_npc.h"
#include "features/home/field/zones/enter_building.h"

namespace home {

PlayerInput::PlayerInput(FieldTimePtr fieldTime, FieldJoystick& joystick)
    : fieldTime(std::move(fieldTime)), joystick(joystick) {
  subscriptions << rx::EveryFrame().Subscribe([this](auto) { Update(); });
}

void PlayerInput::ObserverNpcTouch(FieldNpc& npc) {
  subscriptions << npc.ObserverTouchNpc().Subscribe([this, &npc](auto) { WalkTo(npc, npc.Object()); });
}

void PlayerInput::ObserverBuildingTouch(EnterBuilding& building) {
  subscriptions << building.ObserverTouchBuilding().Subscribe(
      [this, &building](auto) { WalkTo(building, building.Object()); });
}

void PlayerInput::WalkTo(ITouchObject& target, const engine::SceneObject& place) {
  if (eventType == FieldEventType::None) autoMove.TouchInputItem(target, place.Transform().Position());
}

void PlayerInput::Update() {
  if (fieldTime->Scale() <= 0) return;
  const glm::vec3 stick = joystick ? joystick->GetInput() : glm::vec3(0);
  if (eventType != FieldEventType::None) return stickInput.OnNext(stick);
  if (stick == glm::vec3(0)) return stickInput.OnNext(autoMove.Update());
  autoMove.StopAutoMove();
  stickInput.OnNext(stick);
}

rx::Observable<glm::vec3> PlayerInputDummy::ObserverPadInput() const {
  return rx::EveryFrame().Select([](auto) { return glm::vec3(0); });
}

}  // namespace home
