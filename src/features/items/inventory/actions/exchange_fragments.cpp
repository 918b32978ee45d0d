/*
 * Takes the player from a stack of fragments to the exchanged result. ExchangeFragmentsAsync first
 * rules out what can't be exchanged at all, then ChooseAndExchange asks for a count until one
 * passes every check or the player gives up. The request goes out only after the period, the
 * storage room and the fee have been settled, in that order.
 */
#include "features/items/inventory/actions/exchange_fragments.h"

#include "app/stored_data/table_changes.h"
#include "engine/log.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "features/items/inventory/actions/fragment_exchange_count_decide_dialog_view.h"
#include "features/items/inventory/actions/quantity_prompt.h"
#include "features/items/inventory/rules/actions/fragment_exchange_limits.h"
#include "net/api/inventory_api.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/messages/general_message.h"

namespace items {

using app::Term;

namespace {

// Picks the balance that limits the count: red orbs if the cost is in red orbs, otherwise dodo,
// which is also what an exchange without a cost gets.
uint64_t BalanceFor(const FragmentExchange& exchange) {
  const common::CurrencyQuantitiesByStoredContext balances(app::StoredContext::Instance());
  const bool takesOrbs = exchange.cost && exchange.cost->type == common::BonusType::RedOrb;
  return takesOrbs ? balances.Orbs().GetOrbQuantity().red : balances.GetDodoQuqntity();
}

engine::Task<> TellOutOfPeriod(const Item& fragments) {
  return ui::Inform(Term("Event/ExchangeErrorOutOfPriod", fragments.master->name));
}

engine::Task<bool> ConfirmFee(const FragmentExchange& exchange, uint32_t count) {
  if (!exchange.cost) co_return true;
  // Widened before multiplying, so a fee of 3,000,000 for 2,000 exchanges gives 6,000,000,000,
  // which 32 bits couldn't hold.
  const auto answer = co_await ui::AskForPrice({
      .body = Term("CharacterTop/ExchangeConfirm", exchange.results.front().Name()),
      .payment = {CurrencyOfCost(*exchange.cost), uint64_t{exchange.cost->quantity} * count},
  });
  co_return answer.has_value();
}

engine::Task<> ChooseAndExchange(FragmentExchange exchange, Item fragments, const LightweightInventory& storages) {
  const uint32_t maxCount = MaxExchangeCount(exchange, fragments.quantity, BalanceFor(exchange));
  QuantityPrompt<FragmentExchangeCountDecideDialogView> prompt([=](auto& view) { view.Setup(exchange, maxCount); });
  // A count of 0 ends the loop, and with it the task, without an exchange.
  while (const uint32_t count = co_await prompt.Next()) {
    // Checked again for each count, since the period can end while the dialog is open.
    if (!IsExchangeOpen(exchange)) co_return co_await TellOutOfPeriod(fragments);

    common::Bonus result = exchange.results.front();
    const StorageOverflow overflow = FindExchangeOverflow(storages, result, count);
    if (overflow.Any()) {
      co_await ui::Inform(Term("CharacterTop/FragmentExchangeOverflowMessage", overflow.Text()));
      // Back to the prompt, so the player can choose a smaller count; declining the fee does the
      // same.
      continue;
    }
    if (!co_await ConfirmFee(exchange, count)) continue;

    prompt.Close();
    co_await net::ItemApi::ExchangeAsync(exchange.id, count);
    // The result is for a single exchange until here: 5 pieces exchanged 3 times are shown as 15.
    // The overflow check above needs the single quantity, as it takes the count separately.
    result.quantity *= count;
    co_return co_await common::ItemGet::Open(common::Bonuses{result});
  }
}

}  // namespace

engine::Task<> ExchangeFragmentsAsync(Item fragments, const LightweightInventory& storages) {
  const auto exchange = FragmentExchangeRepository::FindByFragmentItemId(fragments.master->id);
  if (!exchange) {
    engine::LogError(engine::Format("Master item(id={0}) is not exchangeable.", fragments.master->id));
  } else if (!IsExchangeOpen(*exchange)) {
    // Comes before the check of quantity, so a closed exchange is reported as closed even to a
    // player with too few fragments.
    co_await TellOutOfPeriod(fragments);
  } else if (fragments.quantity < exchange->materials.front().quantity) {
    ui::GeneralMessage::Instance().Post(Term("CharacterTop/NotEnoughMaterial"));
  } else {
    co_await ChooseAndExchange(*exchange, fragments, storages);
  }
}

}  // namespace items
