// Opens the details of the BonusIconView on its object when that is tapped.
//
//   "@components": [ { "@type": "BonusTooltipLauncher", "enableEquipmentDetailDialog": true } ]

#pragma once

#include "engine/ui/widget.h"
#include "features/common/rewards/rules/bonus.h"

namespace common {

class BonusTooltipLauncher : public engine::Widget {
 public:
  // Equipment then opens its detail dialog at maximum growth instead of the popup.
  engine::Setting<bool> enableEquipmentDetailDialog{this, "enableEquipmentDetailDialog"};
  // Switch it off for icons inside a box's list of contents.
  engine::Setting<bool> isShowRandomDetail{this, "isShowRandomDetail", true};

  void Close() { details = rx::Disposable(); }

 private:
  void Created() override;
  void Disabled() override { Close(); }
  void DisplayTooltip(const Bonus& bonus);

  rx::SerialDisposable details;
};

}  // namespace common
