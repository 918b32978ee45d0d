#include "features/items/sale/collective_sale_presenter.h"

#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "features/items/inventory/rules/inventory_model.h"
#include "features/items/sale/collective_sale_setting_dialog.h"
#include "features/items/sale/confirm_sale.h"
#include "features/items/sale/rules/collective_sale_selector.h"
#include "master/master_util.h"
#include "proto/nocontent.pb.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/messages/general_message.h"

namespace items {

using app::Term;

CollectiveSalePresenter::CollectiveSalePresenter(CollectiveSaleDialogView& view, const InventoryModel& inventory)
    : view(view),
      inventory(inventory),
      stowage(master::MasterUtil::GetConstantValue<uint32_t>("bulk_sell_limit", 40)),
      slots(view.SlotList(), [&labels = inventory.NewLabels()](auto& icon, const CollectiveSaleSlot& slot) {
        icon.SetSlot(slot, slot.item ? labels.GetState(*slot.item) : labels.GetState(*slot.runes));
      }) {
  view.SlotList().SetEmptyMessage(Term("CharacterTop/CollectiveSaleEmpty"));
  subscriptions << stowage.ObserveSlotsChanged().Skip(1).Subscribe([this](auto) {
    slots.SetList(stowage.Slots());
    this->view->ShowTotals(stowage);
  });
  subscriptions << slots.ObserveSelected().Subscribe([this](const CollectiveSaleSlot& slot) { ToggleSlot(slot); });
  subscriptions << view.ObserveCancelClicked().Subscribe([this](auto) { Close(); });
  subscriptions << view.ObserveSettingClicked().Subscribe([this](auto) {
    settingDialog = ui::Owned(CollectiveSaleSettingDialog::Open(settings, [this](const auto& next) { Adopt(next); }));
  });
  RunOn(view.ObserveSellClicked(), [this] { return SellAsync(); });
}

void CollectiveSalePresenter::Open() {
  view->Object().SetActive(true);
  Adopt(CollectiveSaleSettingRepository::Load());
  isOpen = true;
}

void CollectiveSalePresenter::Close() {
  view->Object().SetActive(false);
  isOpen = false;
}

void CollectiveSalePresenter::Adopt(const CollectiveSaleSettingRepository& next) {
  settings = next;
  settings.Save();
  stowage.Replace(PickForCollectiveSale(inventory, settings));
}

void CollectiveSalePresenter::Toggle(const Item& item) {
  if (CollectiveSaleSettingRepository::Receives(*item.master)) ToggleSlot(CollectiveSaleSlot::CreateByItem(item));
}

void CollectiveSalePresenter::Toggle(const StackedRune& stack) {
  if (const auto slot = CollectiveSaleSlot::CreateByStackedRune(stack)) ToggleSlot(*slot);
}

void CollectiveSalePresenter::ToggleSlot(const CollectiveSaleSlot& slot) {
  const auto change = stowage.Toggle(slot);
  if (change == CollectiveSaleStowage::Change::Added) audio::SeHelper::Select();
  if (change == CollectiveSaleStowage::Change::Removed) audio::SeHelper::DeSelect();
}

rx::Observable<bool> CollectiveSalePresenter::ObserveSelected(const Item& item) const {
  return stowage.ObserveSlotsChanged().Select([this, item](auto) { return stowage.Holds({.item = item}); });
}

rx::Observable<bool> CollectiveSalePresenter::ObserveSelected(const StackedRune& stack) const {
  return stowage.ObserveSlotsChanged().Select(
      [this, slot = CollectiveSaleSlot{.runes = stack}](auto) { return stowage.Holds(slot); });
}

engine::Task<> CollectiveSalePresenter::SellAsync() {
  const CollectiveSaleSlots sold = stowage.Slots();
  if (sold.empty()) co_return;
  const auto count = static_cast<uint32_t>(sold.size());
  const std::string question = count == 1 ? Term("Dialog/MessageSellConfirmSingle", sold.front().Name())
                                          : Term("Dialog/MessageSellConfirmMulti", count);
  const bool warns = std::ranges::any_of(sold, &CollectiveSaleSlot::IsWarningTarget);
  const std::string attention = warns ? Term("Dialog/CollectiveSaleConfirmMessage").ToString() : "";
  if (!co_await ConfirmSale(question, stowage.TotalPrice(), attention)) co_return;

  co_await stowage.SellAsync();
  ui::GeneralMessage::Instance().PostFront(count == 1 ? Term("Dialog/MessageSoldSingle", sold.front().Name())
                                                      : Term("Dialog/MessageSoldMulti", count));
  if (view) Close();
}

}  // namespace items
