#include "features/economy/gacha/dialogs/gacha_detail_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"

namespace economy {

void GachaEmissionRateGroupView::Show(uint32_t rarity, float rate) {
  tag->SetRarity(rarity);
  stars->SetRarity(rarity);
  rateText->SetText(EmissionRateText(rate));
}

void GachaEmissonRatePoolView::Show(const Line& line) {
  const auto& [pool, equipment] = line.entry;
  tag->SetRarity(pool->rarity());
  jobIcon->Object().SetActive(equipment->job_id() != 0);
  if (equipment->job_id() != 0) jobIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(equipment->job_id()));
  equipmentNameText->SetText(master::GetName(*equipment));
  lineNameText->SetText(master::LocalizeSlot(equipment->equipment_category()));
  limitBreak->Object().SetActive(pool->equipment_limit_break() != 0);
  limitBreak->SetText(app::Term("Blacksmith/LimitExceededRarity", pool->equipment_limit_break()));
  rateText->SetText(EmissionRateText(line.rate));
}

void GachaDetailDialogView::Show(const GachaModel& gacha) {
  using enum GachaDetailTab;
  steps = GachaStepEmissionRate::Create(gacha);
  lines.emplace(*emissionRatePool);
  descriptionText->SetText(master::GetIntroduce(gacha.Master()));
  attentionText->SetText(master::GetNotice(gacha.Master()));
  stepSelectionView->Connect(gacha.GetLumpNextStep(), gacha.MaxStep());
  tabGroup.emplace(*tabs);
  tabGroup->Setup({tabGroup->CreateTabNode(Overview, app::Term("Gacha/Overview")),
                   tabGroup->CreateTabNode(EmissionRate, app::Term("Gacha/EmissionRate")),
                   tabGroup->CreateTabNode(FixedEmissionRate, app::Term("Gacha/FixedEmissionRate"))});
  const auto changes = tabGroup->ObserveTabChanged().AsUnit().Merge(stepSelectionView->ObserveStepChanged().AsUnit());
  subscriptions << changes.Subscribe([this](auto) { ShowTab(tabGroup->Selected(), stepSelectionView->CurrentStep()); });
}

void GachaDetailDialogView::ShowTab(GachaDetailTab tab, uint32_t step) {
  using enum GachaDetailTab;
  const GachaStepEmissionRate& rates = steps.at(step - 1);
  const auto groups = tab == Overview ? GachaGroupRates() : tab == EmissionRate ? rates.Normal() : rates.Fixed();
  stepSelectionView->SetActive(tab != Overview && steps.size() > 1);
  overviewRoot->Object().SetActive(tab == Overview);
  fixedEmissionRateEmpty->SetActive(tab == FixedEmissionRate && groups.empty());
  emissionRateRoot->SetActive(!groups.empty());
  if (!groups.empty()) SetEmissionRate(groups);
}

void GachaDetailDialogView::SetEmissionRate(const GachaGroupRates& groups) {
  for (size_t i = 0; i < emissionRateGroups.size(); ++i) {
    emissionRateGroups[i]->Object().SetActive(i < groups.size());
    if (i < groups.size()) emissionRateGroups[i]->Show(groups[i].Rarity(), GroupRate(groups[i], groups));
  }
  std::vector<GachaEmissonRatePoolView::Line> shown;
  for (const auto& group : groups) {
    const float rate = GroupRate(group, groups);
    const uint32_t total = group.TotalPoolWeight();
    for (const auto& entry : group.pools) shown.push_back({entry, entry.GetProbability(rate, total)});
  }
  lines->SetList(std::move(shown), &GachaEmissonRatePoolView::Show, {}, true);
}

}  // namespace economy
