// The way onto the field of a war.

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/task/task.h"

namespace gvg {

struct WarEntry {
  // With all characters; a limit of 0 admits everybody.
  static bool IsTooStrong(uint32_t limitCp);
  // Nobody goes to war from a party, or while they look for one. Offers to end it, and says whether the way is free.
  static engine::Task<bool> LeaveParty(app::LocalizedFormatString inParty, app::LocalizedFormatString searching);
  static void Enter(uint32_t battleFieldId);
};

}  // namespace gvg
