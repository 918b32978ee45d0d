// Lets the player choose how a list is sorted. The caller keeps the choice:
//
//   SortDialog::Open(choice, EquipmentSort::GetValidSortConditions(category), [this](SortChoice chosen) { … });

#pragma once

#include <memory>

#include "features/items/equipment/rules/sort_choice.h"

namespace ui {
class BaseDialog;
}

namespace items {

struct SortDialog {
  // Standard is always offered. `onClose` runs whether the player confirmed or not.
  static std::shared_ptr<ui::BaseDialog> Open(SortChoice defaultSort, std::vector<SortCondition> validSortConditions,
                                              std::function<void(SortChoice)> onSelected,
                                              std::function<void()> onClose = {});
};

}  // namespace items
