#include "features/items/sale/item_sell.h"

#include "app/text/localized_format_string.h"
#include "features/common/rewards/dialogs/sell_quantity_decide_dialog_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/inventory/actions/quantity_prompt.h"
#include "features/items/sale/confirm_sale.h"
#include "net/api/inventory_api.h"
#include "pmaster/item.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/messages/general_message.h"

namespace items {

engine::Task<> ItemSell::ExecuteAsync(Item item) {
  const auto bonus = common::BonusFactory::Create({.type = common::BonusType::Item, .id = item.master->id});
  const uint32_t unitPrice = item.master->row.sell_price();
  QuantityPrompt<common::SellQuantityDecideDialogView> prompt(
      [=](auto& view) { view.Setup(bonus, item.master->description, item.quantity, unitPrice); });
  while (const uint32_t quantity = co_await prompt.Next()) {
    if (!co_await ConfirmSale(app::Term("Dialog/MessageSellConfirmMulti", quantity), uint64_t{unitPrice} * quantity))
      continue;
    prompt.Close();
    co_await net::ItemApi::SellAsync(item.master->id, quantity);
    ui::GeneralMessage::Instance().Post(app::Term("Dialog/MessageSoldMulti", quantity));
    co_return;
  }
}

}  // namespace items
