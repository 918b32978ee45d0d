// The batch rank-up: one request takes a piece to UR, with every level-up and rank-up on the way.

#pragma once

#include "features/items/blacksmith/parts/material_view.h"
#include "features/items/synthesis/rarity_change_presenter.h"

namespace items {

class BlacksmithBatchRankView : public SingleBaseView {
 public:
  MaterialView& AfterItem() const { return *afterItem; }

 private:
  engine::Ref<MaterialView> afterItem{this, "afterItem"};
};

class BatchRankPresenter : public RarityChangePresenter {
 public:
  BatchRankPresenter(BlacksmithRootBehaviour& root, BlacksmithBatchRankView& view);

 private:
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  void OpenOutcomeDetail();

  BlacksmithBatchRankView& view;
};

}  // namespace items
