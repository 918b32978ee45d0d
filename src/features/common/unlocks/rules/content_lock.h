// Whether a menu entry is still locked for the player, and its unlock condition: a job level, a cleared stage, or both.

#pragma once

#include <string>

#include "app/text/localized_format_string.h"
#include "features/common/unlocks/rules/content_type.h"

namespace pmaster {
class FunctionalUnlock;
}

namespace common {

struct DungeonNames;

struct ContentLock {
  // A content without a FunctionalUnlock row is never locked.
  static bool IsLock(ContentType::Enum type);
  // Whether a link leads to a locked content: "dungeon_tower", "blacksmith#menu=Enhancement".
  static bool IsLinkLocked(const std::string& link);

  // Names every condition, including those that are met. Throws for a content without a row.
  static app::LocalizedFormatString GetUnlockConditionText(ContentType::Enum type);
  static app::LocalizedFormatString GetUnlockConditionText(const pmaster::FunctionalUnlock& row);

  // The stage as a condition names it: "Story 1-2 The ford".
  static std::string GetContentCondition(const DungeonNames& names);
};

}  // namespace common
