// The sale mode of the equipment list. It lives for one visit of that mode, and the marks with it.

#pragma once

#include "engine/task/task_owner.h"
#include "features/character/decks/selection/equipment_selection_scroll_list.h"
#include "features/character/details/requests/equipment_sale.h"

namespace character {

class EquipmentSaleView;

class EquipmentSaleController : public engine::TaskOwner {
 public:
  EquipmentSaleController(EquipmentSaleView& view, EquipmentDetailGroup group,
                          const items::LightweightEquipmentRepository& owned,
                          const items::IEquipmentStateProvider& states);

  void Toggle(const items::EquipmentPtr& piece);

  bool CanSale(const items::LightweightEquipment& piece) const { return sale.CanSale(piece); }
  EquipmentMarks MarksOf(const items::LightweightEquipment& piece) const {
    return {.isSelected = sale.IsSelected(piece), .isInteractable = sale.CanSelect(piece)};
  }
  rx::Observable<rx::Unit> ObserveChanged() const { return sale.ObserveChanged(); }

 private:
  engine::Task<> SellAsync();

  const EquipmentDetailGroup group;
  const items::IEquipmentStateProvider& states;
  EquipmentSale sale;
  rx::SerialDisposable dialog;
};

}  // namespace character
