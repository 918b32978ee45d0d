// Connects the tabs of the equipment detail with one piece. A tab is filled when it is first shown.

#pragma once

#include <set>

#include "features/items/equipment/requests/equipment_rune_repository.h"
#include "features/items/equipment/rules/equipment_information.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "ui/tabs/general_tab_group.h"

namespace items {

class EquipmentInformationView;

class EquipmentInformation {
 public:
  EquipmentInformation(EquipmentInformationView& view, EquipmentPtr equipment, EquipmentRuneRepository runeRepository);

 private:
  void Show(EquipmentInformationTab tab);
  void RequestRunes();

  engine::Weak<EquipmentInformationView> view;
  EquipmentPtr equipment;
  EquipmentRuneRepository runeRepository;
  ui::GeneralTabGroup<EquipmentInformationTab> upperTab;
  std::set<EquipmentInformationTab> filled;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
