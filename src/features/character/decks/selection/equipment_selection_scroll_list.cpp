/*
 * Keeps each shown icon in step with where its piece is worn and with the marks a screen asks for.
 * The base list draws the piece itself; the node maker set here adds a subscription per icon that
 * updates state and marks together.
 */
#include "features/character/decks/selection/equipment_selection_scroll_list.h"

namespace character {

EquipmentSelectionScrollList::EquipmentSelectionScrollList(items::InventoryIconListView& view,
                                                           const items::IEquipmentStateProvider& states,
                                                           bool isDispEquipmentBoost)
    : InventoryIconList(view,
                        [isDispEquipmentBoost](common::EquipmentIconView& icon, const items::EquipmentPtr& piece) {
                          icon.SetEquipment(*piece, isDispEquipmentBoost);
                        }),
      states(states) {
  // Installs a maker without marks, so worn states show even if no screen sets a marker.
  SetMarker();
}

void EquipmentSelectionScrollList::SetMarker(Marker marker, const rx::Observable<rx::Unit>& changed) {
  const auto changes = states.ObserveEquipmentStateChanged().Merge(changed);
  SetNodeMaker([&states = states, marker = std::move(marker), changes](common::EquipmentIconView& shown,
                                                                       const items::EquipmentPtr& piece) {
    return changes.Subscribe([&states, marker, piece, icon = engine::Weak(shown)](auto) {
      // The icon is held weakly, so an event that comes after its destruction is ignored.
      if (!icon) return;
      const EquipmentMarks marks = marker ? marker(*piece) : EquipmentMarks();
      icon->SetEquipmentState(states.GetEquipmentState(piece->Id()));
      icon->SetSelected(marks.isSelected);
      icon->SetActiveRemove(marks.isRemovable);
      icon->SetButtonInteractable(marks.isInteractable);
    });
  });
}

}  // namespace character
