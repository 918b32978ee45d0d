#include "features/items/inventory/actions/box_open.h"

#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "net/api/inventory_api.h"
#include "pmaster/reward.pb.h"
#include "proto/equipment.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace items {

namespace {

engine::Task<> ShowBoxContents(const Item& box, const proto::UseItemBoxReceiveList& reply) {
  std::vector<proto::RewardInfo> received(reply.inventory_receive_list().begin(), reply.inventory_receive_list().end());
  received.insert(received.end(), reply.present_receive_list().begin(), reply.present_receive_list().end());
  const bool isNormal = box.master->itemCategory == proto::ItemCategory::NormalBox;
  using Delivery = master::RewardDeliveryType;
  return common::ItemGet::Open(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(received),
                               {.rewardDeliveryType = isNormal ? Delivery::None : Delivery::MaxAsPresent});
}

}  // namespace

engine::Task<> BoxOpen::ExecuteAsync(Item box, uint32_t quantity) {
  if (quantity == 0) co_return;
  const auto reply = co_await net::ItemApi::UseRandomBoxAsync(box.master->id, quantity);
  co_await ShowBoxContents(box, *reply);
}

engine::Task<> BoxOpen::ExecuteOpenBoxAsync(Item box, SelectionItem choice, uint32_t quantity) {
  if (quantity == 0) co_return;
  const auto reply =
      co_await net::ItemApi::UseChoiceBoxAsync(box.master->id, quantity, choice.reward->id(), choice.reward->seq_id());
  co_await ShowBoxContents(box, *reply);
}

engine::Task<> BoxOpen::ExecuteDataBatchOpenBox(ItemList plan) {
  using app::Term;
  if (!co_await ui::Confirm(Term("CharacterTop/ConfirmBtachOpenBox"), Term("Yes"), Term("No"))) co_return;
  for (const Item& box : plan) co_await ExecuteAsync(box, box.quantity);
}

}  // namespace items
