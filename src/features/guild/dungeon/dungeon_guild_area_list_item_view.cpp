/*
 * Fits the shared dungeon list item and timer to the guild by overriding them: the item adds the
 * raid's progress, and the timer gets its own text for the limit.
 */
#include "features/guild/dungeon/dungeon_guild_area_list_item_view.h"

#include "app/text/localized_format_string.h"
#include "features/guild/dungeon/rules/dungeon_guild_area.h"

namespace guild {

void DungeonGuildAreaListItemView::SetDungeonArea(dungeons::AreaPtr value) {
  // Has to read the area before the next line moves it away.
  progressView->SetBossGroup(ToGuildArea(value)->ChallengingBossGroup());
  DungeonAreaListItemView::SetDungeonArea(std::move(value));
}

namespace {

struct DungeonGuildRemainTime : dungeons::DungeonRemainTime {
  using DungeonRemainTime::DungeonRemainTime;
  std::string CloseLimitText() const override { return app::Term("Dungeon/RemainTime"); }
};

}  // namespace

std::unique_ptr<dungeons::DungeonRemainTime> DungeonGuildTimerView::CreateRemainTime(engine::TimeSpan span) const {
  return std::make_unique<DungeonGuildRemainTime>(span);
}

}  // namespace guild
