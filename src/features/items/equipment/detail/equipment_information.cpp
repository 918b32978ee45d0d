#include "features/items/equipment/detail/equipment_information.h"

#include "app/text/localized_format_string.h"
#include "features/items/equipment/detail/equipment_information_view.h"

namespace items {

EquipmentInformation::EquipmentInformation(EquipmentInformationView& view, EquipmentPtr equipment,
                                           EquipmentRuneRepository runeRepository)
    : view(view), equipment(std::move(equipment)), runeRepository(std::move(runeRepository)), upperTab(view.Tabs()) {
  // In the order of EquipmentInformationTab.
  const std::string names[] = {app::Term("Detail"), app::Term("Skill"), app::Term("Rune"),
                               app::Term("AwakeningPortalLabel")};
  std::vector<ui::TabNodePtr> nodes;
  for (const auto tab : GetInformationTabs(this->equipment->Master()))
    nodes.push_back(upperTab.CreateTabNode(tab, names[static_cast<size_t>(tab)]));
  upperTab.Setup(nodes);
  subscriptions << upperTab.ObserveTabChanged().Subscribe([this](EquipmentInformationTab tab) { Show(tab); });
}

void EquipmentInformation::Show(EquipmentInformationTab tab) {
  view->ShowPage(tab);
  if (filled.contains(tab)) return;
  if (tab == EquipmentInformationTab::Rune) return RequestRunes();
  filled.insert(tab);
  if (tab == EquipmentInformationTab::Detail) view->FillDetail(*equipment);
  if (tab == EquipmentInformationTab::Skill) view->FillSkills(*equipment);
  if (tab == EquipmentInformationTab::Awaken) view->FillAwakening(*equipment);
}

// After a refusal, the next visit of the tab sends the request again.
void EquipmentInformation::RequestRunes() {
  view->FillRunes({});
  subscriptions << runeRepository.ObserveRunes(equipment->User()).Subscribe([this](const RuneTable& runes) {
    filled.insert(EquipmentInformationTab::Rune);
    if (view) view->FillRunes(RuneSlotRow::Create(equipment->User(), runes));
  });
}

}  // namespace items
