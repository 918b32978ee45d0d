// The dialogs that list event boosts.

#pragma once

#include <memory>

#include "features/items/equipment/rules/equipment_boost.h"

namespace ui {
class BaseDialog;
}

namespace items {

// The boosts of an area at the highest limit break, by category.
struct EquipmentBoostDialog {
  static std::shared_ptr<ui::BaseDialog> Open(const EquipmentBoostList& boosts);
};

// The boosts of one piece by limit break; those that it hasn't reached are dimmed.
struct EquipmentBoostDetailDialog {
  static std::shared_ptr<ui::BaseDialog> Open(const EquipmentBoostList& boosts, uint32_t equipmentLimitLevel);
};

}  // namespace items
