// The root of the war's modes (state_machine.h). Before any of them is entered it brings the player into the war.

#pragma once

#include "engine/task/task.h"
#include "features/gvg/session/state_machine.h"

namespace gvg {

class GvGState : public StateMachine {
 public:
  // Done when the player is in the war of this battle field: at once if it is there already, such as after a battle.
  // Otherwise it fetches the map, connects, joins and takes over the snapshot. Throws if the server doesn't let it.
  static engine::Task<> InitAsync(uint32_t battleFieldId);

  // Hangs up and forgets the war.
  static void LeaveWar();
};

}  // namespace gvg
