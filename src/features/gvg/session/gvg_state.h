// The root of the war's states (state_machine.h). It brings the player into the war before any other state is entered.

#pragma once

#include "engine/task/task.h"
#include "features/gvg/session/state_machine.h"

namespace gvg {

class GvGState : public StateMachine {
 public:
  // Joins the war of this battle field: fetches the map, connects, joins and reads the snapshot. Done at once if the
  // player is already in it, such as after a battle. Throws if the server refuses the player.
  static engine::Task<> InitAsync(uint32_t battleFieldId);

  // Disconnects and discards the war.
  static void LeaveWar();
};

}  // namespace gvg
