// The level-up: the base, its level and power after the chosen materials, and the experience gauge.

#pragma once

#include "features/items/blacksmith/operation_presenter.h"

namespace items {

class BlacksmithLevelView : public SingleBaseView {
 public:
  void SetHasBase(bool hasBase) override;
  void ShowGauge(uint32_t level, uint32_t levelMax, float ratio, uint32_t addedExp);
  // `summary` counts them by kind: "2 R, 12 items". `item` is the picture of the items that suit the base, if any.
  void ShowMaterials(uint32_t count, uint32_t limit, const std::string& summary, const pmaster::Item* item);
  rx::Observable<rx::Unit> ObserveBatchLevelButtonClicked() const { return batchLevelUpButton->ObserveClick(); }

 private:
  engine::Ref<engine::Text> levelText{this, "levelText"}, addExpText{this, "addExpText"};
  engine::Ref<engine::Image> expGauge{this, "expGauge"};
  engine::Ref<common::ItemIconView> materialIcon{this, "materialIcon"};
  engine::Ref<engine::Text> numText{this, "numText"}, summaryText{this, "summaryText"};
  engine::Ref<engine::Button> batchLevelUpButton{this, "batchLevelUpButton"};
};

}  // namespace items
