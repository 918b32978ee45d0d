// The level-up: a base absorbs other pieces of its category and level-up items.

#pragma once

#include "features/items/enhancement/level_up/level_view.h"
#include "features/items/enhancement/rules/level_up.h"

namespace items {

class LevelPresenter : public SingleBasePresenter {
 public:
  LevelPresenter(BlacksmithRootBehaviour& root, BlacksmithLevelView& view);

 private:
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  LevelUpPreview Preview() const;
  void ClickMaterial(const LightweightEquipment& piece);
  std::string MaterialSummary() const;
  ui::PriceQuestion Question(const puser::Equipment& base) const;
  engine::Task<> RaiseGauge(Record before, Record after);

  BlacksmithLevelView& view;
};

}  // namespace items
