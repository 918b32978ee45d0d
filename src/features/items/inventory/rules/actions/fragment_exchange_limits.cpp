/*
 * Tells whether a fragment can be exchanged, how often, and which storage stands in the way. The
 * count comes from the fragments and, if there is a cost, the balance. Room plays no part in it,
 * so the overflow has to be checked separately with the chosen count.
 */
#include "features/items/inventory/rules/actions/fragment_exchange_limits.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/table_changes.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "proto/stored_data.pb.h"

namespace items {

namespace {

// Counts only the new slots. With stacks of 99, going from 150 to 210 items means 2 stacks become
// 3, so the result is 1.
uint64_t AdditionalStacks(const pmaster::Item& item, uint64_t added) {
  const uint64_t owned =
      app::GetItemQuantity(app::StoredContext::Instance(), proto::RewardItemCategory::Item, item.id());
  const auto stacksOf = [limit = MaxStack(item)](uint64_t quantity) { return (quantity + limit - 1) / limit; };
  return stacksOf(owned + added) - stacksOf(owned);
}

}  // namespace

bool IsExchangeOpen(const FragmentExchange& exchange) { return master::IsInPeriod(*exchange.exchangeMaster); }

bool CheckShowExchangeIcon(const Item& item) {
  if (item.master->itemCategory != proto::ItemCategory::Fragment) return false;
  const auto exchange = FragmentExchangeRepository::FindByFragmentItemId(item.master->id);
  return exchange && item.quantity >= exchange->materials.front().quantity;
}

uint32_t MaxExchangeCount(const FragmentExchange& exchange, uint32_t fragments, uint64_t balance) {
  // A need of zero gives 0 instead of a division by zero.
  const auto times = [](uint64_t owned, uint32_t needed) { return needed == 0 ? 0 : owned / needed; };
  const uint64_t byFragments = times(fragments, exchange.materials.front().quantity);
  // 50 fragments at 10 each allow 5 exchanges, but a balance of 300 at 100 each lowers that to 3.
  return exchange.cost ? std::min(byFragments, times(balance, exchange.cost->quantity)) : byFragments;
}

StorageOverflow FindExchangeOverflow(const LightweightInventory& storages, const common::Bonus& result,
                                     uint32_t count) {
  if (result.equipment) {
    StorageOverflow overflow;
    overflow.MarkIfFull(storages.StorageFor(result.equipment->equipment_category()));
    return overflow;
  }
  if (result.rune) return {.bag = storages.Bag().IsMax()};
  if (!result.item || master::IsInvisibleInBag(result.item->type())) return {};
  // Two new stacks overflow with 2 free slots and fit with 3. A full bag overflows even if a
  // started stack could take everything.
  return {.bag = storages.Bag().Free() <= AdditionalStacks(*result.item, uint64_t{result.quantity} * count)};
}

}  // namespace items
