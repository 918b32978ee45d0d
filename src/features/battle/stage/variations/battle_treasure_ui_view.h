// The panel of a treasure battle: the coins won so far, and the rank that the boss's remaining life would earn.

#pragma once

#include <optional>

#include "features/battle/hud/gauges/label_effect.h"
#include "features/battle/hud/hud_widget.h"

namespace battle {

class BattleTreasureUIView : public HudWidget {
 public:
  // The least life of the boss for each rank, from B to SSS.
  void Setup(std::vector<float> thresholds);
  void SetTotals(int64_t dodo, int64_t critical);  // the labels count up to them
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
