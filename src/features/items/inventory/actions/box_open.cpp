/*
 * Sends the request that opens a box and shows the rewards from the reply. Both single-box methods
 * first check kind and quantity, then wait for the server, then hand the reply to ShowBoxContents.
 * The batch method runs the first of them once for each stack. Boxes are taken by value because
 * the tasks still use them after waiting.
 */
#include "features/items/inventory/actions/box_open.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "net/api/inventory_api.h"
#include "pmaster/reward.pb.h"
#include "proto/equipment.pb.h"

namespace items {

namespace {

using proto::ItemCategory;

bool IsBoxOf(const Item& item, std::initializer_list<ItemCategory::Enum> kinds) {
  const bool is = std::ranges::count(kinds, item.master->itemCategory) > 0;
  if (!is) engine::LogError(engine::Format("item (master_id={0}) is not box.", item.master->id));
  return is;
}

// Not a coroutine itself: it reads both references before it returns the task, so they needn't
// outlive the call.
engine::Task<> ShowBoxContents(const Item& box, const proto::UseItemBoxReceiveList& reply) {
  std::vector<proto::RewardInfo> received(reply.inventory_receive_list().begin(), reply.inventory_receive_list().end());
  // What went to the presents is appended to what went to the inventory, so the summary covers the
  // whole reply.
  received.insert(received.end(), reply.present_receive_list().begin(), reply.present_receive_list().end());
  const bool isNormal = box.master->itemCategory == proto::ItemCategory::NormalBox;
  using Delivery = master::RewardDeliveryType;
  return common::ItemGet::Open(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(received),
                               {.rewardDeliveryType = isNormal ? Delivery::None : Delivery::MaxAsPresent});
}

}  // namespace

engine::Task<> BoxOpen::ExecuteAsync(Item box, uint32_t quantity) {
  // The kind is checked first, so a wrong box is logged even when the quantity is 0.
  if (!IsBoxOf(box, {ItemCategory::RandomBox, ItemCategory::NormalBox}) || quantity == 0) co_return;
  const auto reply = co_await net::ItemApi::UseRandomBoxAsync(box.master->id, quantity);
  co_await ShowBoxContents(box, *reply);
}

engine::Task<> BoxOpen::ExecuteOpenBoxAsync(Item box, SelectionItem choice, uint32_t quantity) {
  if (!IsBoxOf(box, {ItemCategory::ChoiceBox}) || quantity == 0) co_return;
  const auto reply =
      co_await net::ItemApi::UseChoiceBoxAsync(box.master->id, quantity, choice.reward->id(), choice.reward->seq_id());
  co_await ShowBoxContents(box, *reply);
}

engine::Task<> BoxOpen::ExecuteDataBatchOpenBox(ItemList plan) {
  // Waits for each stack before starting the next, and opens the full quantity of each. A failed
  // request ends the loop by its exception, whereas a box of the wrong kind is just skipped.
  for (const Item& box : plan) co_await ExecuteAsync(box, box.quantity);
}

}  // namespace items
