#include "features/character/details/catalogue/select_equipment_dialog_view.h"

#include "master/master_repository.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "ui/resident_view.h"

namespace character {
namespace {

std::string CatalogueTag(const pmaster::Equipment& row) {
  return engine::Format("[ID:{0}]  {1}", row.id(), master::GetName(row));
}

}  // namespace

rx::Disposable SelectEquipmentDialogView::Open(std::function<void(const pmaster::Equipment*)> onClosed) {
  return ui::Owned(ui::ClosableDialog<SelectEquipmentDialogView>::Builder(ui::ResidentView<SelectEquipmentDialogView>())
                       .SetSpawner(ui::NoObjectPooling)
                       .SetButtonAction(std::move(onClosed))
                       .BuildOnWindow());
}

void SelectEquipmentDialogView::Started() {
  rows.emplace(*scrollView);
  ShowMatches("");
  subscriptions << buttonSearch->ObserveButtonOnClick().Subscribe(
      [this](auto) { ShowMatches(buttonSearch->InputText()); });
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(nullptr); });
}

void SelectEquipmentDialogView::ShowMatches(const std::string& text) {
  std::vector<const pmaster::Equipment*> matches;
  for (const auto* row : master::MasterRepository::Get<pmaster::Equipment>()) {
    if (CatalogueTag(*row).find(text) != std::string::npos) matches.push_back(row);
  }
  rowClicks.Clear();
  const auto fill = [](SelectEquipmentNodeView& node, const pmaster::Equipment* row) {
    node.SetTag(CatalogueTag(*row));
  };
  const auto connect = [this](SelectEquipmentNodeView& node, auto) {
    rowClicks << node.ObserveSelected().Subscribe([this, &node](auto) { SendResult(rows->GetPair(node)->model); });
  };
  rows->SetList(std::move(matches), fill, connect, /*scrollReset=*/true);
}

}  // namespace character
