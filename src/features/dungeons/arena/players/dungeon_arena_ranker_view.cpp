/*
 * Shows a ranked player with number, name and picture, and opens the dialog that lists such
 * players at the end of a season. A row keeps the data it was last given and emits it when its
 * picture is tapped.
 */
#include "features/dungeons/arena/players/dungeon_arena_ranker_view.h"

#include "app/text/localized_format_string.h"
#include "ui/dialogs/open_closable.h"
#include "ui/dialogs/show_rows.h"

namespace dungeons {

void DungeonArenaRankerView::Show(const DungeonArenaRankingPlayerData& value) {
  rankData = value;
  const auto& player = *value.row.player->player;
  rankText->SetText(std::to_string(value.row.rankData.rank));
  playerNameText->SetText(player.nickname());
  thumbnailPlayerIcon->LoadPlayer(assets::ThumbnailPlayerData::From(player));
}

rx::Observable<DungeonArenaRankingPlayerData> DungeonArenaRankerView::ObserveIconClick() const {
  // The data is read at the tap, not on subscribing, so one subscription follows later calls to
  // Show. Show must have run before the first tap, as the optional is empty until then.
  return thumbnailPlayerIcon->ObserveOnTapButton().Select([this](auto) { return *rankData; });
}

engine::Task<> DungeonArenaDisplayTopRankerAfterEndSeasonView::Open(const DungeonArenaRankers& rankers,
                                                                    uint32_t seasonId) {
  // Captured by copy, so the callback does not depend on the caller's list.
  return ui::ShowClosable<DungeonArenaDisplayTopRankerAfterEndSeasonView>([rankers, seasonId](auto& view) {
    view.titleText->SetText(app::Term("Ranking/TitleNumberEndOfSeason", seasonId));
    ui::ShowRows(view.rankerList, rankers);
  });
}

}  // namespace dungeons
