// The synthesis of one pair, for coins or a video. It serves both the companions' and the accessories' tab.

#pragma once

#include "features/items/blacksmith/parts/material_view.h"
#include "features/items/synthesis/rarity_change_presenter.h"
#include "features/items/synthesis/synthetic/synthetic_filter.h"

namespace items {

class BlacksmithSyntheticView : public SingleBaseView {
 public:
  MaterialView& Slot() const { return *materialItem; }
  MaterialView& AfterItem() const { return *afterItem; }
  DecisionButton& Video() const { return *watchAdButton; }
  rx::Observable<rx::Unit> ObserveBatchClicked() const { return batchButton->ObserveClick(); }

 private:
  engine::Ref<MaterialView> materialItem{this, "materialItem"}, afterItem{this, "afterItem"};
  engine::Ref<DecisionButton> watchAdButton{this, "watchAdButton"};
  engine::Ref<engine::Button> batchButton{this, "batchButton"};
};

class SyntheticPresenter : public RarityChangePresenter {
 public:
  SyntheticPresenter(BlacksmithRootBehaviour& root, BlacksmithSyntheticView& view);

 private:
  bool CanBeBase(const puser::Equipment& piece) const override;
  PossessionOffer BaseOffer() const override;
  void PickBase(const LightweightEquipment& piece) override;
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  engine::Task<> Synthesize(bool isForAd);

  BlacksmithSyntheticView& view;
  const SubTitleType kind;
  SyntheticFilter filter;
};

}  // namespace items
