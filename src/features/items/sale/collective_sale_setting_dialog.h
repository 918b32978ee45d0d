// Edits a copy of the collective sale's settings. The layout says which switches there are.

#pragma once

#include <functional>
#include <memory>

#include "features/items/sale/rules/collective_sale_settings.h"

namespace ui {
class BaseDialog;
}

namespace items {

struct CollectiveSaleSettingDialog {
  static std::shared_ptr<ui::BaseDialog> Open(CollectiveSaleSettingRepository settings,
                                              std::function<void(const CollectiveSaleSettingRepository&)> onConfirmed);
};

}  // namespace items
