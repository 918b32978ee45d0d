#include "features/items/enhancement/level_up/level_view.h"

namespace items {

void BlacksmithLevelView::SetHasBase(bool hasBase) {
  SingleBaseView::SetHasBase(hasBase);
  batchLevelUpButton->Object().SetActive(!hasBase);
}

void BlacksmithLevelView::ShowGauge(uint32_t level, uint32_t levelMax, float ratio, uint32_t addedExp) {
  levelText->SetText(app::Term("Blacksmith/LevelOfMax", level, levelMax));
  expGauge->SetFillAmount(ratio);
  addExpText->SetText(app::Term("Blacksmith/AddedExp", addedExp));
}

void BlacksmithLevelView::ShowMaterials(uint32_t count, uint32_t limit, const std::string& summary,
                                        const pmaster::Item* item) {
  numText->SetText(engine::Format("{0:#,0} / {1:#,0}", count, limit));
  summaryText->SetText(summary);
  materialIcon->SetActive(item != nullptr);
  if (item) materialIcon->SetItem(*item);
}

}  // namespace items
