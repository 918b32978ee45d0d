#include "features/dungeons/stages/detail/dungeon_ranking_bonus_popup.h"

#include "app/text/localized_format_string.h"
#include "features/dungeons/stages/detail/show_cells.h"

namespace dungeons {

void DungeonRankingBonusListView::Show(const DungeonRankingBonus& band) {
  bonusNameText->SetText(app::Term("Guild/RankingRank", band.RankingRangeString()));
  bonusListView->OpenDetailsOnTap();
  bonusListView->SetReceiveBonus(band.receiveBonus);
}

rx::Disposable DungeonRankingBonusPopup::Create(engine::RectTransform& target, const std::string& title,
                                                const std::vector<DungeonRankingBonus>& bands) {
  return ui::ShowPopup<DungeonRankingBonusPopup>(target, [&](DungeonRankingBonusPopup& popup) {
    popup.titleText->SetText(title);
    ShowCells<DungeonRankingBonusListView>(*popup.list, bands, &DungeonRankingBonusListView::Show);
  });
}

}  // namespace dungeons
