/*
 * Fills the awakening list and refills it when the tab or the sort order changes, or when its
 * owner asks. Each refill fetches the owned pieces of the selected tab, drops those that can't be
 * awakened at all, and sorts the rest by the choice kept for that category. The cells look up
 * their state and awakening mark when they are drawn.
 */
#include "features/character/growth/awakening/awakening_selection_controller.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "features/character/growth/rules/awakening.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/equipment/sort_dialog.h"
#include "pmaster/equipment.pb.h"
#include "ui/dialogs/show_on_window.h"

namespace character {
namespace {

std::string AwakeningTabName(proto::EquipmentGroupCategory::Enum category) {
  return category == proto::EquipmentGroupCategory::Weapon ? app::Term("EquipmentFront") : app::Term("EquipmentRear");
}

}  // namespace

// The view, the repository and the state provider are held by reference and must outlive the
// controller.
AwakeningSelectionController::AwakeningSelectionController(AwakeningSelectionView& view,
                                                           const items::LightweightEquipmentRepository& owned,
                                                           const items::IEquipmentStateProvider& states)
    : view(view),
      owned(owned),
      states(states),
      tabs(view.Tabs()),
      icons(view.List(), [&states](AwakeningEquipmentIconView& cell, const items::EquipmentPtr& piece) {
        cell.Icon().SetEquipment(*piece, /*isDispEquipmentBoost=*/true);
        cell.Icon().SetEquipmentState(states.GetEquipmentState(piece->Id()));
        // Judged against the stored data at the time of drawing, so the mark changes only when the
        // cell is drawn again.
        cell.SetAwakening(EvaluateAwakening(piece->User(), app::StoredContext::Instance()).canAwaken);
      }) {
  // The order is fixed, because SelectCategory picks the tabs by index: weapons 0, armor 1.
  tabs.Setup({tabs.CreateTabNode(Category::Weapon, AwakeningTabName(Category::Weapon)),
              tabs.CreateTabNode(Category::Armor, AwakeningTabName(Category::Armor))});
  subscriptions << tabs.ObserveTabChanged().Subscribe([this](auto) { ShowList(/*scrollReset=*/true); });
  subscriptions << view.ObserveSortClicked().Subscribe([this](auto) { OpenSort(); });
}

// An awakening id of 0 means that the piece has no steps.
bool AwakeningSelectionController::IsListed(const items::LightweightEquipment& piece) {
  return (piece.Category() == Category::Weapon || piece.Category() == Category::Armor) &&
         piece.Master().equipment_awakening_id() != 0;
}

void AwakeningSelectionController::ShowList(bool scrollReset) {
  const auto category = tabs.Selected();
  auto pieces = owned.GetEquipments(category);
  // Chosen before the filter runs, to tell two empty lists apart: a player without weapons reads
  // that there are none, one whose weapons all lack steps reads that there is nothing to awaken.
  view.List().SetEmptyMessage(pieces.empty() ? app::Term("CharacterTop/EmptyWeaponArmor", AwakeningTabName(category))
                                             : app::Term("Awakening/NothingToAwaken"));
  std::erase_if(pieces, [](const items::EquipmentPtr& piece) { return !IsListed(*piece); });
  const auto choice = sorts.GetSortCondition(items::ToInventoryCategory(category));
  icons.SetList(items::EquipmentSort::Sort(std::move(pieces), category, choice, states), scrollReset);
}

void AwakeningSelectionController::OpenSort() {
  using enum items::SortCondition;
  // The key is fixed on opening, so the choice is stored for the category the dialog was opened
  // for.
  const auto key = items::ToInventoryCategory(tabs.Selected());
  const auto keep = [this, key](items::SortChoice choice) {
    sorts.SetSortCondition(key, choice);
    ShowList();
  };
  dialog = ui::Owned(items::SortDialog::Open(sorts.GetSortCondition(key), {Power, Rank, AcquisitionTime, Kind}, keep));
}

}  // namespace character
