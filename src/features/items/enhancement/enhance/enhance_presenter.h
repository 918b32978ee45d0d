// The enhancement by tries that the server rolls. The list's other tab leads to the inheritance.

#pragma once

#include "features/items/enhancement/enhance/enhance_view.h"

namespace items {

class EnhancePresenter : public SingleBasePresenter {
 public:
  EnhancePresenter(BlacksmithRootBehaviour& root, BlacksmithEnhancedView& view);

 private:
  struct Outcome {
    Record before, after;
    uint32_t powerBefore = 0;
    uint32_t failedCount = 0;  // 0 unless tries were repeated
    bool countsUp = false;     // shows each step of the gain: a blessing may give several
    std::vector<ConsumeItemData> consumeItems = {};
  };

  void PickBase(const LightweightEquipment& piece) override;
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  void MaterialsChanged(bool isChosen);

  EnhancementChance Chance(const puser::Equipment& base) const;
  engine::Task<> ShowOutcome(Outcome outcome, RequestLocks& locks);

  BlacksmithEnhancedView& view;
  EnhancementMaterials materials;
};

}  // namespace items
