// The panel of a treasure battle, with the collected coins and the rank for the boss's remaining life.

#pragma once

#include <optional>

#include "features/battle/hud/gauges/label_effect.h"
#include "features/battle/hud/hud_widget.h"

namespace battle {

class BattleTreasureUIView : public HudWidget {
 public:
  // `thresholds` are the lowest values of the boss's life for the ranks from B to SSS.
  void Setup(std::vector<float> thresholds);
  void SetTotals(int64_t dodo, int64_t critical);  // the labels count up to the new totals
  void UpdateRank(float rate);

 private:
  void Update() override;

  engine::RefList<engine::Text> listObjRank{this, "listObjRank", 5};
  engine::Ref<engine::Text> textDodo{this, "textDodo"}, textCritical{this, "textCritical"};
  engine::Setting<float> effectTime{this, "effectTime", 0.5f};

  std::optional<LabelEffect> dodoEffect, criticalEffect;
  std::vector<float> rankList;
};

}  // namespace battle
