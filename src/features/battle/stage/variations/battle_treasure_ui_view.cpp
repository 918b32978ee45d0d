/*
 * Animates the two coin labels and shows at most one rank label. Setup has to come before
 * SetTotals, because it creates the label effects.
 */
#include "features/battle/stage/variations/battle_treasure_ui_view.h"

#include <algorithm>

namespace battle {

void BattleTreasureUIView::Setup(std::vector<float> thresholds) {
  rankList = std::move(thresholds);
  dodoEffect.emplace(*textDodo, 0, effectTime);
  criticalEffect.emplace(*textCritical, 0, effectTime);
  UpdateRank(1);
  SetActive(true);
}

void BattleTreasureUIView::SetTotals(int64_t dodo, int64_t critical) {
  dodoEffect.value().Set(dodo);
  criticalEffect.value().Set(critical);
}

void BattleTreasureUIView::UpdateRank(float rate) {
  // The first match wins, so thresholds have to descend: with {0.8, 0.6, 0.4}, a rate of 0.7 gives
  // index 1.
  const auto reached = std::ranges::find_if(rankList, [rate](float threshold) { return threshold <= rate; });
  // Below the last threshold, -1 matches no label and all are hidden.
  const ptrdiff_t rank = reached == rankList.end() ? -1 : reached - rankList.begin();
  for (size_t i = 0; i < listObjRank.size(); ++i) listObjRank[i]->Object().SetActive(static_cast<ptrdiff_t>(i) == rank);
}

void BattleTreasureUIView::Update() {
  if (!dodoEffect) return;
  dodoEffect->Update(FrameSeconds());
  criticalEffect->Update(FrameSeconds());
}

}  // namespace battle
