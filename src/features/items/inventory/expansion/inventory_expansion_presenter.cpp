#include "features/items/inventory/expansion/inventory_expansion_presenter.h"

#include "app/stored_data/table_changes.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "features/items/inventory/actions/quantity_prompt.h"
#include "features/items/inventory/expansion/inventory_expansion_dialog_open_button.h"
#include "features/items/inventory/expansion/inventory_expansion_dialog_view.h"
#include "features/items/inventory/requests/extend_storage.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/messages/general_message.h"

namespace items {

InventoryExpansionPresenter::InventoryExpansionPresenter(InventoryExpansionDialogOpenButton& button,
                                                         const InventoryPossession& storage)
    : storage(storage) {
  const engine::Weak<InventoryExpansionDialogOpenButton> view(button);
  subscriptions << storage.ObserveUsed().Subscribe([view](int32_t used) {
    if (view) view->Possession().SetUsedCapacity(used);
  });
  subscriptions << storage.ObserveCapacity().Subscribe([this, view](uint32_t capacity) {
    if (!view) return;
    view->Possession().SetMaxCapacity(capacity);
    view->SetExpandable(Offer().StepsLeft() > 0);
  });
  RunOn(button.ObserveClicked(), [this] { return ExpandAsync(); });
}

ExpansionOffer InventoryExpansionPresenter::Offer() const {
  return {storage.Capacity(), storage.SlotLimit(), storage.ExpansionCount(), storage.ExpansionCost()};
}

engine::Task<> InventoryExpansionPresenter::ExpandAsync() {
  const ExpansionOffer offer = Offer();
  const uint32_t orbs = common::OrbQuantitiesByStoredContext(app::StoredContext::Instance()).GetOrbQuantity().Total();
  QuantityPrompt<InventoryExpansionDialogView> prompt(
      [=](auto& view) { view.Initialize(offer, offer.MaxExpansionCount(orbs)); });
  while (const uint32_t steps = co_await prompt.Next()) {
    const auto answer = co_await ui::AskForPrice({
        .body = app::Term("CharacterTop/ConfirmInventoryExpand", offer.currentSlot, offer.SlotsAfter(steps)),
        .payment = {app::Currency::RedOrb, offer.Cost(steps)},
    });
    if (!answer) continue;
    prompt.Close();
    const uint32_t capacity = co_await ExtendAsync(storage, steps);
    ui::GeneralMessage::Instance().Post(app::Term("CharacterTop/ExpandMessage", offer.currentSlot, capacity));
    co_return;
  }
}

}  // namespace items
