// The batch synthesis: up to ten pairs of one category, chosen by hand or automatically, in one request.

#pragma once

#include "features/items/synthesis/synthetic/batch_synthetic_views.h"
#include "features/items/synthesis/synthetic/synthetic_filter.h"

namespace items {

class BatchSyntheticPresenter : public OperationPresenter {
 public:
  BatchSyntheticPresenter(BlacksmithRootBehaviour& root, BlacksmithBatchSyntheticView& view);

  void Start() override;

 private:
  void ConnectGroup(size_t index);
  void OfferNext();
  void OfferBases();
  void OfferMaterials(const EquipmentPtr& base);
  void Click(const EquipmentPtr& piece);
  void Remove(size_t index);
  void ChooseAutomatically();
  void DropInvalidGroups();
  void Refresh();
  engine::Task<> Decide();

  BlacksmithBatchSyntheticView& view;
  const SubTitleType kind;
  SyntheticFilter filter;
  SynthesisGroups groups;
  std::optional<InventoryCategory> baseTab;  // of the last base; the list returns to it
};

}  // namespace items
