#include "features/items/enhancement/enhance/enhance_view.h"

#include "engine/values/decimal.h"
#include "features/items/equipment/rules/user_equipment.h"

namespace items {

using app::Term;

void EnhancementTotalSuccessRateView::Show(const EnhancementChance& chance) {
  const auto percent = [](float rate) { return (engine::Decimal(rate) * 100).ToString("0.##"); };
  totalRateText->SetText(engine::Format("{0}%", chance.TotalPercent()));
  std::string parts = Term("Blacksmith/BasicSuccessRate", percent(chance.basicRate));
  if (chance.boostFactor != 1) parts += " " + Term("Blacksmith/SuccessRateBoost", chance.boostFactor).ToString();
  if (chance.failureBonus != 0) parts += " " + Term("Blacksmith/FailureBonus", percent(chance.failureBonus)).ToString();
  partsText->SetText(parts);
  failureRateView->ShowFailureRate(chance.failureBonus, chance.ShowsFailureBonus() ? chance.pityRate : 0);
}

void BlacksmithEnhancedView::ShowTry(const EnhancementMaterials& materials, const EnhancementChance& chance) {
  using State = MaterialView::State;
  for (const auto kind : kEnhancementSlots) {
    const EnhancementMaterials::Slot& slot = materials[kind];
    MaterialView& view = Slot(kind);
    view.Object().SetActive(slot.item != nullptr);
    if (!slot.item) continue;
    view.Show(*slot.item);
    view.SetInfo(slot.available, slot.need);
    const bool isWanted = kind != EnhancementSlot::Boost && !materials.IsReady();
    const State idle = isWanted ? State::Focus : State::NoSelect;
    view.SetState(!slot.CanChoose() ? State::Unavailable : slot.isChosen ? State::Selected : idle);
  }
  successRateView->Show(chance);
}

}  // namespace items
