// Takes the player from the menus into a war.

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/task/task.h"

namespace gvg {

struct WarEntry {
  // Compares the combat power of all the player's characters with the limit; 0 is no limit.
  static bool IsTooStrong(uint32_t limitCp);
  // A player in a party or searching for one can't enter a war. Offers to leave the party or to end the search; returns
  // whether the player may enter.
  static engine::Task<bool> LeaveParty(app::LocalizedFormatString inParty, app::LocalizedFormatString searching);
  static void Enter(uint32_t battleFieldId);
};

}  // namespace gvg
