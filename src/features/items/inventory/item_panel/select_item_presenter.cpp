#include "features/items/inventory/item_panel/select_item_presenter.h"

#include "app/stored_data/table_changes.h"
#include "audio/se_helper.h"
#include "engine/rx/time.h"
#include "features/common/rewards/boxes/box_detail_dialog.h"
#include "features/common/rewards/experience/job_lv_up_view.h"
#include "features/items/inventory/actions/box_open.h"
#include "features/items/inventory/actions/exchange_fragments.h"
#include "features/items/inventory/actions/item_use.h"
#include "features/items/inventory/rules/inventory_model.h"
#include "features/items/sale/guild_donation.h"
#include "features/items/sale/item_sell.h"
#include "master/master_util.h"
#include "ui/alerts/alert_dialog.h"

namespace items {

SelectItemPresenter::SelectItemPresenter(SelectItemDialogView& view, common::JobLvUpView& jobLevelUpView,
                                         const InventoryModel& inventory,
                                         const rx::Observable<rx::Unit>& batchOpenClicked)
    : view(view),
      jobLevelUpView(jobLevelUpView),
      inventory(inventory),
      maxQuantityProvider(master::MasterUtil::GetConstantValue<uint32_t>("random_box_open_limit"), inventory.Storages(),
                          inventory.Items(), inventory.StackedRunes()) {
  RunOn(view.ObserveAction().Merge(batchOpenClicked.Select([](auto) { return ItemAction::BatchOpen; })),
        [this](ItemAction action) { return Perform(action); });
}

void SelectItemPresenter::Select(const Item& item) {
  const auto category = item.master->itemCategory;
  StorageOverflow overflow;
  std::vector<SelectionItem> choices;
  bool fits = true;
  if (category == proto::ItemCategory::RandomBox) {
    fits = maxQuantityProvider.IsContentReceivableRandomBox(item, overflow);
  } else if (category == proto::ItemCategory::ChoiceBox) {
    choices = maxQuantityProvider.CreateSelectionItemList(item, overflow);
    fits = std::ranges::any_of(choices, [](const SelectionItem& choice) { return choice.maxQuantity > 0; });
  }
  if (!fits) {
    dialog = ui::Owned(ui::OpenOk(app::Term("CharacterTop/InventoryOverflowMessage", overflow.Text())));
    return;
  }

  if (item.master->IsBox() && category != proto::ItemCategory::NormalBox) view->SetSliderMaxLimit(kMaxBoxOpenLimit);
  view->SetItem(item, std::move(choices));

  // Deferred, so that the storages have followed the same reply.
  lastOwned.reset();
  following = ObserveItemQuantity(app::StoredContext::Instance(), item.master->id)
                  .DelayFrame(1)
                  .Subscribe([this](uint32_t owned) { FollowQuantity(owned); });
}

// Changes of the item's total quantity are applied to the stack that the player tapped.
void SelectItemPresenter::FollowQuantity(uint32_t owned) {
  const auto before = std::exchange(lastOwned, owned);
  if (!before || !view || !view->ItemData()) return;
  Item item = *view->ItemData();
  const int64_t left = int64_t{item.quantity} + owned - *before;
  if (left <= 0) return view->ResetDialog();

  item.quantity = static_cast<uint32_t>(std::min<int64_t>(left, item.master->maxStackQuantity));
  if (item.master->itemCategory != proto::ItemCategory::ChoiceBox) return view->UpdateDialogView(item);
  StorageOverflow overflow;
  view->UpdateDialogView(item, maxQuantityProvider.CreateSelectionItemList(item, overflow));
}

engine::Task<> SelectItemPresenter::Perform(ItemAction action) {
  if (action == ItemAction::BatchOpen) return OpenAll();
  if (!view->ItemData()) return engine::Finished();

  const Item item = *view->ItemData();
  switch (action) {
    case ItemAction::Sell:
      return ItemSell::ExecuteAsync(item);
    case ItemAction::Exchange:
      return ExchangeFragmentsAsync(item, inventory.Storages());
    case ItemAction::Open:
      return Open(item);
    case ItemAction::Donate:
      return GuildDonation::ExecuteAsync(item);
    case ItemAction::Use:
      return Use(item);
    default:
      dialog = common::BoxDetailDialog::OpenRandomBoxEmissionRate(std::array{&item.master->row});
      return engine::Finished();
  }
}

engine::Task<> SelectItemPresenter::Open(const Item& box) const {
  audio::SeHelper::Ok();
  if (const auto& choice = view->SelectedItem()) return BoxOpen::ExecuteOpenBoxAsync(box, *choice, view->Quantity());
  return BoxOpen::ExecuteAsync(box, view->Quantity());
}

// Resets the panel afterwards, since its limits come from free slots that may be used up now.
engine::Task<> SelectItemPresenter::OpenAll() {
  using app::Term;
  if (!co_await ui::Confirm(Term("CharacterTop/ConfirmBtachOpenBox"), Term("Yes"), Term("No"))) co_return;
  if (view) view->ResetDialog();
  co_await BoxOpen::ExecuteDataBatchOpenBox(SetupBatchOpenData(inventory.Stacks(InventoryCategory::Box)));
}

engine::Task<> SelectItemPresenter::Use(Item item) {
  const auto growth = co_await ItemUse::ExecAsync(item);
  if (!growth || !jobLevelUpView) co_return;
  jobLevelUpView->Setup(*growth);
  jobLevelUpView->Run(jobLevelUpView->Show());
}

}  // namespace items
