// The enhancement: the base, the material slots of a try with its chance, or the two slots of an inheritance.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/blacksmith/results/failure_views.h"
#include "features/items/enhancement/rules/enhancement.h"
#include "features/items/enhancement/rules/enhancement_materials.h"

namespace items {

// The total, and what it is made of.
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
  // `source` is null until the player has chosen one.
  void ShowInheritance(const puser::Equipment* source, const pmaster::Item* item, uint32_t ownedItems);

  MaterialView& Slot(EnhancementSlot slot) const { return *slots[static_cast<size_t>(slot)]; }
  rx::Observable<rx::Unit> ObserveSourceClicked() const { return sourceSlot->OnClickObservable(); }

 private:
  void SetInheriting(bool isInheriting);

  engine::Ref<engine::SceneObject> tryRoot{this, "tryRoot"}, inheritanceRoot{this, "inheritanceRoot"};
  engine::RefList<MaterialView> slots{this, "slots", kEnhancementSlots.size()};
  engine::Ref<EnhancementTotalSuccessRateView> successRateView{this, "successRateView"};
  engine::Ref<MaterialView> sourceSlot{this, "sourceSlot"}, inheritItemSlot{this, "inheritItemSlot"};
};

}  // namespace items
