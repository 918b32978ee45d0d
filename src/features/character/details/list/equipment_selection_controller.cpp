#include "features/character/details/list/equipment_selection_controller.h"

#include "app/stored_data/stored_context.h"
#include "audio/se_helper.h"
#include "features/character/details/list/equipment_selection_view.h"
#include "features/character/details/sale/equipment_sale_controller.h"
#include "features/common/header/header_menu_back_button_view.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/equipment/sort_dialog.h"
#include "master/queries/equipment.h"
#include "ui/dialogs/show_on_window.h"

namespace character {
namespace {

std::string EmptyListText(proto::EquipmentGroupCategory::Enum category) {
  const std::string name = master::LocalizeSlot(category);
  const bool isCharacter = master::IsCharacterInventory(category);
  if (items::IsStylishEquipment(category)) {
    return isCharacter ? app::Term("CharacterTop/EmptyStylishHeadBody", name)
                       : app::Term("CharacterTop/EmptyStylishWeaponDevice", name);
  }
  return isCharacter ? app::Term("CharacterTop/EmptyWeaponArmor", name)
                     : app::Term("CharacterTop/EmptyAccessory", name);
}

}  // namespace

EquipmentSelectionController::EquipmentSelectionController(EquipmentSelectionView& view,
                                                           common::HeaderMenuBackButtonView& back,
                                                           EquipmentDetailGroup group, OpenDetail openDetail)
    : view(view),
      back(back),
      group(group),
      openDetail(std::move(openDetail)),
      owned(app::StoredContext::Instance()),
      states(app::StoredContext::Instance()),
      inventory(app::StoredContext::Instance()),
      expansion(view.ExpansionButton(),
                group == EquipmentDetailGroup::Character ? inventory.Character() : inventory.Accessory()),
      tabs(view.Tabs()),
      icons(view.List(), states) {
  view.SetSaleButtonText(group == EquipmentDetailGroup::Character ? app::Term("DischargeLabel")
                                                                  : app::Term("CharacterTop/SalesBtn"));
  SetUpTabs();
  subscriptions << tabs.ObserveTabChanged().Subscribe([this](auto) { ShowList(/*scrollReset=*/true); });
  subscriptions << owned.ObserveEquipments().Skip(1).Subscribe([this](const auto&) { ShowList(); });
  subscriptions << icons.ObserveSelected().Subscribe([this](const auto& piece) { Tapped(piece); });
  subscriptions << view.ObserveSortClicked().Subscribe([this](auto) { OpenSort(); });
  subscriptions << view.ObserveSaleClicked().Subscribe([this](auto) { SetSaleMode(true); });
  subscriptions << view.SaleView().ObserveCancel().Subscribe([this](auto) { SetSaleMode(false); });
}

// Subscriptions refer to the members, so they end first.
EquipmentSelectionController::~EquipmentSelectionController() { subscriptions.Dispose(); }

void EquipmentSelectionController::SetUpTabs() {
  std::vector<ui::TabNodePtr> nodes;
  for (const auto category : CategoriesOf(group))
    nodes.push_back(tabs.CreateTabNode(category, master::LocalizeSlot(category)));
  tabs.Setup(nodes);
}

void EquipmentSelectionController::ShowList(bool scrollReset) {
  const auto category = tabs.Selected();
  std::function<uint64_t(const items::LightweightEquipment&)> saleableFirst;
  if (sale) saleableFirst = [this](const auto& piece) { return !sale->CanSale(piece); };
  view.List().SetEmptyMessage(EmptyListText(category));
  icons.SetList(items::EquipmentSort::Sort(owned.GetEquipments(category), category,
                                           sorts.GetSortCondition(items::ToInventoryCategory(category)), states, {},
                                           saleableFirst),
                scrollReset);
}

void EquipmentSelectionController::OpenSort() {
  const auto key = items::ToInventoryCategory(tabs.Selected());
  dialog = ui::Owned(items::SortDialog::Open(sorts.GetSortCondition(key),
                                             items::EquipmentSort::GetValidSortConditions(tabs.Selected()),
                                             [this, key](items::SortChoice choice) {
                                               sorts.SetSortCondition(key, choice);
                                               ShowList();
                                             }));
}

void EquipmentSelectionController::Tapped(const items::EquipmentPtr& piece) {
  if (sale) return sale->Toggle(piece);
  audio::SeHelper::Ok();
  openDetail(piece);
}

void EquipmentSelectionController::SetSaleMode(bool isSelling) {
  icons.SetMarker();
  sale = isSelling ? std::make_unique<EquipmentSaleController>(view.SaleView(), group, owned, states) : nullptr;
  if (sale) icons.SetMarker([this](const auto& piece) { return sale->MarksOf(piece); }, sale->ObserveChanged());
  if (isSelling)
    back.AddInteruptAction([this] { SetSaleMode(false); });
  else
    back.ClearInteruptAction();
  view.SetSaleMode(isSelling);
  ShowList();
}

}  // namespace character
