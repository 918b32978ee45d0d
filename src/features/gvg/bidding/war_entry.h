// The way onto the field of a war.

#pragma once

#include <cstdint>

namespace gvg {

struct WarEntry {
  // With all characters; a limit of 0 admits everybody.
  static bool IsTooStrong(uint32_t limitCp);
  // What must end first, as the end of a term: "EntryErrorJoinParty". Null if nothing does.
  static const char* PartyObstacle();
  static void Enter(uint32_t battleFieldId);
};

}  // namespace gvg
