// The rank-up: items raise a piece at its level cap by one rarity.

#pragma once

#include "features/items/blacksmith/parts/material_view.h"
#include "features/items/synthesis/rarity_change_presenter.h"

namespace items {

class BlacksmithRankView : public SingleBaseView {
 public:
  MaterialView& Slot() const { return *materialItem; }
  engine::Button& EvolutionButton() const { return *evolutionButton; }

 private:
  engine::Ref<MaterialView> materialItem{this, "materialItem"};
  engine::Ref<engine::Button> evolutionButton{this, "evolutionButton"};
};

class RankPresenter : public RarityChangePresenter {
 public:
  RankPresenter(BlacksmithRootBehaviour& root, BlacksmithRankView& view);

 private:
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  void ItemSelect(const pmaster::Item* item);

  BlacksmithRankView& view;
  const pmaster::Item* slotItem = nullptr;  // is used first; other items make up the rest
};

}  // namespace items
