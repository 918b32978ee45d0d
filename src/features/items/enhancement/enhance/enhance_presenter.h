// The enhancement: tries that the server rolls, or the inheritance of another piece's enhancement. The list's tab says
// which of the two the player is preparing.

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

  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  bool IsInheriting() const { return choice.Category() == InventoryCategory::Inheritance; }
  void OfferTab(InventoryCategory tab);
  void OfferInheritance(Record base);
  void MaterialsChanged(bool isChosen);

  EnhancementChance Chance(const puser::Equipment& base) const;
  void PreviewTry(const puser::Equipment& base);
  void PreviewInheritance(const puser::Equipment& base);

  engine::Task<> Enhance();
  engine::Task<> Inherit();
  engine::Task<> ShowOutcome(Outcome outcome, RequestLocks& locks);

  BlacksmithEnhancedView& view;
  EnhancementMaterials materials;
};

}  // namespace items
