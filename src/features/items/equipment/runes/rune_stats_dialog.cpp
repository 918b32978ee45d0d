/*
 * Builds the dialog that compares the runes of one group. Open hands a setup function to the
 * dialog builder; it fills one row for each rune that shares the group id, and each row draws the
 * icon and the details through RuneDetailsView.
 */
#include "features/items/equipment/runes/rune_stats_dialog.h"

#include "engine/ui/canvas.h"
#include "engine/ui/scroll_area.h"
#include "features/common/icons/rune_icon_view.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/equipment/runes/rune_details_view.h"
#include "pmaster/rune.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace items {

class RuneStatsRowView : public engine::Component {
 public:
  void Show(const pmaster::Rune& rune, bool isDisable) {
    constexpr float kDimmed = 0.5f;
    icon->SetIconData(common::RuneIconData::From(rune));
    // Each rune is shown at level 1, whatever the level of the player's own, so that the rows
    // compare like with like.
    detailView->Setup(rune, 1);
    // Alpha is set in both cases, so a row that was dimmed before returns to full strength.
    Object().GetOrAdd<engine::CanvasGroup>().SetAlpha(isDisable ? kDimmed : 1);
  }

 private:
  engine::Ref<common::RuneIconView> icon{this, "icon"};
  engine::Ref<RuneDetailsView> detailView{this, "detailView"};
};

class RuneStatsDetailDialog : public ui::InformationDialogView {
 public:
  void Setup(const pmaster::Rune& rune) {
    rows->ForEach(RuneExtensions::GetRunesByGroup(rune.group_id()), [&rune](RuneStatsRowView& row, const auto* other) {
      // For a rune of rarity 2 in a group of rarities 1 to 3, only the row of rarity 3 is dimmed.
      row.Show(*other, rune.rarity() < other->rarity());
    });
    scrollRect->SetVerticalPosition(1);
  }

 private:
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::Nested<ui::RecyclePrefab<RuneStatsRowView>> rows{this, "rows"};
};

std::shared_ptr<ui::BaseDialog> RuneStatsDialog::Open(const pmaster::Rune& rune, std::function<void()> onClose) {
  // Captures a copy of the rune, so the setup doesn't depend on the caller's reference staying
  // valid.
  const auto setup = [rune](RuneStatsDetailDialog& view) { view.Setup(rune); };
  return ui::ClosableDialog<RuneStatsDetailDialog>::Builder(ui::ResidentView<RuneStatsDetailDialog>(), setup)
      .SetClosedAction(std::move(onClose))
      .BuildOnWindow();
}

void RuneUtil::OpenAlertEquipmentRune() { ui::OpenOk(app::Term("Dialog/EquipmentNoSelectableAnyRune")); }

}  // namespace items
