// The page with the season's ranking, that of friends and of the guild, and the season before.

#pragma once

#include "features/dungeons/arena/requests/dungeon_arena_ranking_model.h"
#include "features/social/rankings/ranking_list_node_view.h"
#include "ui/controls/paging_view.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace dungeons {

class DungeonArenaRankingView : public engine::Component {
 public:
  // Call it once. The model must outlive the view.
  void Setup(DungeonArenaRankingModel& shown);
  void Open(net::ArenaRankingType type = net::ArenaRankingType::All);

  net::ArenaRankingType CurrentRankingType() const { return currentRankingType; }
  rx::Observable<DungeonArenaRankingPlayerData> ObservePlayerSelect() const { return playerSelect; }

 private:
  void ShowPage(net::ArenaRankingType type, uint32_t page);
  engine::Task<> Load(net::ArenaRankingType type, uint32_t page);
  void ShowList(const DungeonArenaRankingData& data);

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<ui::VerticalScrollView> rankingScrollList{this, "rankingScrollList"};
  engine::Ref<engine::Text> myRankText{this, "myRankText"};
  engine::Ref<ui::PagingView> rankingPaging{this, "rankingPaging"};

  DungeonArenaRankingModel* model = nullptr;
  net::ArenaRankingType currentRankingType = net::ArenaRankingType::None;
  rx::Subject<DungeonArenaRankingPlayerData> playerSelect;
  rx::SerialDisposable loading;
};

}  // namespace dungeons
