/*
 * Formats a countdown and looks up the default labels around it.
 */
#include "features/dungeons/stages/rules/time/dungeon_remain_time.h"

#include "app/text/localized_format_string.h"

namespace dungeons {

// Days are folded into the hours, as the text has no place for them: 1 day, 2:03:04 becomes
// 26：03：04.
std::string DungeonRemainTime::GetFormatTimeString() const {
  return engine::Format("{0:00}：{1:00}：{2:00}", span.Days() * 24 + span.Hours(), span.Minutes(), span.Seconds());
}

std::string DungeonRemainTime::RemainText() const { return app::Term("Dungeon/Remaining"); }
std::string DungeonRemainTime::CloseLimitText() const { return app::Term("Dungeon/ClosedLimit"); }
std::string DungeonRemainTime::ToOpenText() const { return app::Term("Dungeon/LabelToOpen"); }

}  // namespace dungeons
