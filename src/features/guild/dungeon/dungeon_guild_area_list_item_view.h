// An area in the list of guild dungeons, with the raid that runs there.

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

// Says how much time is left instead of when something closes.
class DungeonGuildTimerView : public dungeons::DungeonTimerView {
 protected:
  std::unique_ptr<dungeons::DungeonRemainTime> CreateRemainTime(engine::TimeSpan span) const override;
};

}  // namespace guild
