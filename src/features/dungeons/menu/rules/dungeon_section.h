// The contents that the dungeon top lists, in its sections.

#pragma once

#include "features/dungeons/stages/rules/dungeon_content.h"

namespace dungeons {

using DungeonSection = client::ContentType::Enum;

// Daily and extra dungeons are chosen from a list; the other sections lead to their first content.
constexpr bool IsMultipleSection(DungeonSection section) {
  return section == client::ContentType::DailyQuest || section == client::ContentType::ExtrasQuest;
}

struct DungeonTopFinder {
  // The contents in their period: those with an event area first, then those with event monsters, then by priority.
  static std::vector<ContentPtr> Find();
};

std::vector<ContentPtr> FilterBySection(const std::vector<ContentPtr>& contents, DungeonSection section);

// The marks on a section's button. Contents that are still locked don't count.
struct SectionMarks {
  static SectionMarks Of(DungeonSection section, const std::vector<ContentPtr>& contents);

  bool isLocked = false, hasBadge = false, isInEvent = false, isBoosted = false;
};

}  // namespace dungeons
