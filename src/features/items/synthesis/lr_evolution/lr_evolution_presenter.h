// The evolution to LR: the player delivers the items of each stage, then evolves the piece. It has no tab; the rank-up
// leads to it.

#pragma once

#include "features/items/synthesis/lr_evolution/lr_evolution_views.h"
#include "features/items/synthesis/rarity_change_presenter.h"

namespace items {

class LREvolutionPresenter : public RarityChangePresenter {
 public:
  LREvolutionPresenter(BlacksmithRootBehaviour& root, BlacksmithLREvolutionView& view);

 private:
  bool CanBeBase(const puser::Equipment& piece) const override;
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;
  engine::Task<> PlayEffect(Record base) const override;

  void OpenAddMaterialDialog(size_t index);
  engine::Task<> Deliver(Record base, LiberationStage stage);

  BlacksmithLREvolutionView& view;
};

}  // namespace items
