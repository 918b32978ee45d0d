#include "features/items/blacksmith/results/equipment_result_view.h"

#include "engine/task/waits.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "ui/sounds/in_build_se.h"

namespace items {

engine::Task<> EquipmentResultView::Play(EquipmentResult result) {
  equipmentIcon->Setup(result.after);
  nameText->SetText(EquipmentName(result.after));
  beforeNumber->SetText(engine::At(result.numbers, 0));
  afterNumber->SetText(engine::At(result.numbers, 1));
  StatusRows rows = std::move(result.firstRows);
  const auto stats = result.comparesStats ? StatusChanges(result.before, result.after) : StatusValues(result.after);
  for (const auto& stat : stats) rows.push_back(result.comparesStats ? StatusRow::Of(stat) : StatusRow::ValueOf(stat));
  statusGroup->Show(rows);
  ActivateIfPowerChanged(result.power);

  co_await Appear(result.caption, true, &MasterOf(result.after));
  for (size_t step = 2; step < result.numbers.size(); ++step) co_await CountTo(result.numbers[step]);
}

engine::Task<> EquipmentResultView::CountTo(std::string number) {
  co_await engine::Seconds(stepSeconds);
  afterNumber->Object().SetActive(false);  // restarts its entrance animation
  afterNumber->SetText(std::move(number));
  afterNumber->Object().SetActive(true);
  ui::Play(ui::InBuildSe::Count);
}

}  // namespace items
