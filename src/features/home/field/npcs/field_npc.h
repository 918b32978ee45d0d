// An NPC who turns towards a player nearby. A tap makes the player walk there.

#pragma once

#include <glm/gtc/quaternion.hpp>

#include "engine/rx/subject.h"
#include "features/home/field/input/player_auto_move.h"
#include "features/home/field/npcs/field_npc_base.h"

namespace engine {
class Button;
}  // namespace engine

namespace ui {
class TouchObserver;
}  // namespace ui

namespace home {

class FieldNpc : public FieldNpcBase, public ITouchObject {
 public:
  void SetPlayerPositionObserver(const FieldPlayer& player);
  void SetTouchObserver(const ui::TouchObserver& observer);
  // A tap on the speech balloon counts as a tap on the NPC.
  void SetFukidashiButton(const engine::Button& button);

  rx::Observable<rx::Unit> ObserverTouchNpc() const { return touched; }
  // Emits when the player has arrived at the NPC.
  rx::Observable<rx::Unit> ObserverAccessNpc() const { return accessed; }
  void Apply() override { accessed.OnNext({}); }

 private:
  void Update() override;
  void Turn();
  void Watch();

  rx::Subject<rx::Unit> touched, accessed;
  std::optional<glm::vec3> nearPlayer;
  std::optional<glm::quat> targetRotation;  // set while the NPC turns
  float traceTime = 0;                      // seconds since the last turn
};

}  // namespace home
