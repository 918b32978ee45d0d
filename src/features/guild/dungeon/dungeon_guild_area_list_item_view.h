// An area in the list of guild dungeons, with the progress of a running raid.

#pragma once

#include "features/dungeons/menu/area_list/dungeon_area_list_item_view.h"
#include "features/guild/dungeon/dungeon_guild_progress_view.h"

namespace guild {

class DungeonGuildAreaListItemView : public dungeons::DungeonAreaListItemView {
 public:
  void SetDungeonArea(dungeons::AreaPtr value) override;

 private:
  engine::Ref<DungeonGuildProgressView> progressView{this, "progressView"};
};

// Shows the time that is left, not a closing date.
class DungeonGuildTimerView : public dungeons::DungeonTimerView {
 protected:
  std::unique_ptr<dungeons::DungeonRemainTime> CreateRemainTime(engine::TimeSpan span) const override;
};

}  // namespace guild
