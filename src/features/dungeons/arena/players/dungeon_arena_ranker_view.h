// One of a season's best, and the dialog that shows them once the season is over.

#pragma once

#include "engine/rx/subject.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/dungeons/arena/rules/dungeon_arena_records.h"
#include "ui/dialogs/open_closable.h"

namespace dungeons {

using DungeonArenaRankers = std::vector<DungeonArenaRankingPlayerData>;

class DungeonArenaRankerView : public engine::Component {
 public:
  void Show(const DungeonArenaRankingPlayerData& value);
  rx::Observable<DungeonArenaRankingPlayerData> ObserveIconClick() const;

 private:
  engine::Ref<engine::Text> rankText{this, "rankText"}, playerNameText{this, "playerNameText"};
  engine::Ref<common::ThumbnailPlayerIconView> thumbnailPlayerIcon{this, "thumbnailPlayerIcon"};

  std::optional<DungeonArenaRankingPlayerData> rankData;
};

class DungeonArenaDisplayTopRankerAfterEndSeasonView : public ui::InformationDialogView {
 public:
  // Done when the player has closed the dialog.
  static engine::Task<> Open(const DungeonArenaRankers& rankers, uint32_t seasonId);

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::RefList<DungeonArenaRankerView> rankerList{this, "rankerList", 3};
};

}  // namespace dungeons
