// The batch level-up: owned items take up to ten pieces of one category to their caps.

#pragma once

#include "features/items/enhancement/batch_level_up/batch_level_views.h"

namespace items {

class BatchLevelPresenter : public OperationPresenter {
 public:
  BatchLevelPresenter(BlacksmithRootBehaviour& root, BlacksmithBatchLevelView& view);
  void Start() override;

 private:
  void Toggle(const LightweightEquipment& piece);
  void ShowPlan();
  engine::Task<> Decide();

  BlacksmithBatchLevelView& view;
  MaterialIconList picks, materials;
};

}  // namespace items
