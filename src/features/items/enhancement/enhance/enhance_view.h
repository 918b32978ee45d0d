// The enhancement: the base, and the material slots of a try with its chance.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/blacksmith/results/failure_views.h"
#include "features/items/enhancement/rules/enhancement.h"
#include "features/items/enhancement/rules/enhancement_materials.h"

namespace items {

// The chance of a try: the total and its parts.
class EnhancementTotalSuccessRateView : public engine::Component {
 public:
  void Show(const EnhancementChance& chance);

 private:
  engine::Ref<engine::Text> totalRateText{this, "totalRateText"}, partsText{this, "partsText"};
  engine::Ref<UpgradeFailureRateView> failureRateView{this, "failureRateView"};
};

class BlacksmithEnhancedView : public SingleBaseView {
 public:
  void ShowTry(const EnhancementMaterials& materials, const EnhancementChance& chance);
  MaterialView& Slot(EnhancementSlot slot) const { return *slots[static_cast<size_t>(slot)]; }

 private:
  engine::RefList<MaterialView> slots{this, "slots", kEnhancementSlots.size()};
  engine::Ref<EnhancementTotalSuccessRateView> successRateView{this, "successRateView"};
};

}  // namespace items
