// One piece of equipment in full, as a dialog:
//
//   items::EquipmentDetailDialog().Open(equipment, {.editable = true, .enableMenu = true});

#pragma once

#include <functional>

#include "features/items/equipment/requests/equipment_rune_repository.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace ui {
class BaseDialog;
}

namespace items {

struct EquipmentDetailOptions {
  bool editable = false;                   // the lock switch, and the button that takes it out of all decks
  bool enableMenu = false;                 // the ways to the blacksmith
  bool showMaxParameterAttention = false;  // it is a preview at full growth
  bool isForceHideDeleteOrganization = false;
  std::function<void(const EquipmentPtr&)> onDoneDeleteOrganization = {};
  std::function<void(const EquipmentPtr&)> onProtectionChanged = {};
  std::function<void()> onClose = {};
};

class EquipmentDetailDialog {
 public:
  using Source = EquipmentRuneRepository::Source;

  // A screen that shows other players' equipment keeps its dialog, so that their runes are fetched once.
  explicit EquipmentDetailDialog(Source runes = Source::Player) : equipmentRuneRepository(runes) {}

  std::shared_ptr<ui::BaseDialog> Open(EquipmentPtr equipment, EquipmentDetailOptions options = {}) const;
  // Shows a piece of this kind at its maximum growth.
  static std::shared_ptr<ui::BaseDialog> OpenMaxGrowth(const pmaster::Equipment& master);

  // Throws ArgumentError for a value that is no category.
  static std::string GetTitle(proto::EquipmentGroupCategory::Enum category);

 private:
  EquipmentRuneRepository equipmentRuneRepository;
};

}  // namespace items
