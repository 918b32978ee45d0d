// The own player's way to a tapped place. The turns of the route go to the server one by one, each when the player has
// arrived at the one before.

#pragma once

#include <deque>

#include "features/gvg/field/war_manager.h"

namespace gvg {

class PlayerMove : public engine::Component {
 public:
  void Initialize(WarManager& manager, const PlayerController& figure);

  // Steps are heard while the player gives orders on the field.
  void SetAudible(bool value) { isAudible = value; }

  // False if there is no way.
  bool OnTap(const glm::vec3& point);
  // Drops the rest of the way.
  void ResetRoutePaths() { tapped.clear(); }

 private:
  void Destroyed() override;
  void MoveStart();
  void StopAction();
  void SendNext();
  void EndDash();
  void PlaySteps();
  void StopSteps(int cue);

  engine::Weak<WarManager> manager;
  ConstPlayerPtr player;
  std::deque<glm::vec3> tapped;
  // From a tap until the server's order to walk: a stop before that belongs to the last walk.
  bool dequeueLock = false;
  bool isDashEnding = false;
  bool isAudible = false;
  engine::Playback steps;
  int stepsCue = 0;
};

}  // namespace gvg
