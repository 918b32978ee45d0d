/*
 * Fills a sideways list with a card for each arena rank and scrolls it to the player's own. Each
 * cell gets its rank along with the player's current one, and compares them to fade ranks not yet
 * reached and to mark the current one. The card passes its buffs on to rows with an icon, a name
 * and the amount.
 */
#include "features/dungeons/arena/ranks/dungeon_arena_rank_dialog.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/theme.h"
#include "engine/values/rounding.h"
#include "features/common/icons/parameter_icon.h"
#include "master/enumeration_texts.h"
#include "ui/dialogs/show_rows.h"

namespace dungeons {

void DungeonArenaRankBuffStatusView::Show(const DungeonArenaRankBuffStatus& buff) {
  const auto raised = character::ToParameters(buff.targetStatus);
  // A status may stand for several parameters; the first gives the picture, and without one the
  // sprite is cleared.
  statusIcon->SetSprite(raised.empty() ? nullptr : common::ParameterIcon(raised.front()));
  statusNameText->SetText(master::Localize(buff.targetStatus));
  // A value of 1500 reads +1,500 in the color for good values, while 0 becomes a muted dash.
  const bool isRaised = buff.statusValue > 0;
  statusValueText->SetText(isRaised ? engine::Format("+{0:#,0}", buff.statusValue) : "-");
  statusValueText->SetColor(engine::ThemeColor(isRaised ? "good" : "muted"));
}

void DungeonArenaRankDetailView::Show(const DungeonArenaRankDetail& rank, uint32_t currentRank) {
  rankIcon->SetRank(rank.rank);
  rankNumberNameText->SetText(app::Term("Dungeon/ConditionRank", rank.rank));
  requiredPointText->SetText(rank.totalRequiredPoint == 0 ? "-" : app::ToCommaString(rank.totalRequiredPoint));
  ui::ShowRows(buffStatusList, rank.buffStatusList);
  lockedCanvasGroup->SetAlpha(rank.rank > currentRank ? lockedAlpha.Get() : 1);
  activeCover->SetActive(rank.rank == currentRank);
}

rx::Disposable DungeonArenaRankDialog::Open(const DungeonArenaRankModel& model) {
  return ui::OpenClosable<DungeonArenaRankDialog>([model](auto& view) { view.Show(model); });
}

void DungeonArenaRankDialog::Show(const DungeonArenaRankModel& model) {
  const auto* const now = model.NowArenaRankDetail();
  if (!now) return;
  scrollView->UseCells<DungeonArenaRankDetailView>();
  // The callback owns a copy of the ranks, so cells can still be drawn once the model passed in is
  // gone.
  scrollView->ResetList(
      static_cast<int>(model.ArenaRankDetailList().size()),
      [ranks = model.ArenaRankDetailList(), current = now->rank](engine::SceneObject& cell, int index) {
        cell.Get<DungeonArenaRankDetailView>()->Show(ranks[static_cast<size_t>(index)], current);
      });
  // Subtracting the start of the list turns the pointer into an index, which requires it to point
  // into that same list. The content then moves left by as many nodes: index 6 with nodes 200 wide
  // gives x = -1200.
  const auto place = static_cast<float>(now - model.ArenaRankDetailList().data());
  scrollView->MoveToTargetPosition({-place * scrollView->GetNodeSize(), scrollView->GetContentPosition().y});
}

}  // namespace dungeons
