// Fills an EquipmentDetailView and wires its buttons: for a screen that has the detail in its own layout.
//
//   connection = EquipmentDetail(*view).Connect(equipment, {.editable = true});   // an rx::SerialDisposable

#pragma once

#include <functional>

#include "features/common/icons/equipment_icon_data.h"
#include "features/items/equipment/requests/equipment_rune_repository.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace items {

class EquipmentDetailView;

class EquipmentDetail {
 public:
  struct Options {
    bool editable = false;                                                         // the lock switch
    bool enableMenu = false;                                                       // the ways to the blacksmith
    common::EquipmentIconSize characterImageSize = common::EquipmentIconSize::LL;  // XL also offers the full view
    bool isShowMaxParameter = true;
    bool isShowDeleteOrganization = false;
    bool isForceHideFullViewButton = false;
    std::function<void(const EquipmentPtr&)> onDoneDeleteOrganization = {};
    std::function<void(const EquipmentPtr&)> onProtectionChanged = {};
  };

  explicit EquipmentDetail(EquipmentDetailView& view, EquipmentRuneRepository runes = EquipmentRuneRepository(
                                                          EquipmentRuneRepository::Source::Player))
      : view(view), equipmentRuneRepository(std::move(runes)) {}

  // Disposing the result ends its requests and closes the dialogs that it opened.
  rx::Disposable Connect(EquipmentPtr equipment, Options options) const;

 private:
  EquipmentDetailView& view;
  EquipmentRuneRepository equipmentRuneRepository;
};

}  // namespace items
