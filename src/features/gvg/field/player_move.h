// Walks the own player to a tapped place. The corners of the route are sent to the server one by one, each when the
// player has arrived at the last.

#pragma once

#include <deque>

#include "features/gvg/field/war_manager.h"

namespace gvg {

class PlayerMove : public engine::Component {
 public:
  void Initialize(WarManager& manager, const PlayerController& figure);

  // Makes the steps audible while the player controls the field.
  void SetAudible(bool value) { isAudible = value; }

  // Returns false if there is no route.
  bool OnTap(const glm::vec3& point);
  // Forgets the rest of the route.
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
  // Set from a tap until the server's order to walk: a stop in between belongs to the previous walk.
  bool dequeueLock = false;
  bool isDashEnding = false;
  bool isAudible = false;
  engine::Playback steps;
  int stepsCue = 0;
};

}  // namespace gvg
