// The way onto the field of a war.

#pragma once

#include <cstdint>

namespace gvg {

struct WarEntry {
  // With all characters; a limit of 0 admits everybody.
  static bool IsTooStrong(uint32_t limitCp);
  // Which of these terms the player is told, who must leave their party or end their search first; null for nobody
  // else.
  static const char* PartyObstacle(const char* inParty, const char* searching);
  static void Enter(uint32_t battleFieldId);
};

}  // namespace gvg
