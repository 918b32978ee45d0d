// All rewards of a reply of the shop, in the inventory or the present box.

#pragma once

#include "features/common/rewards/rules/bonus_factory.h"
#include "proto/shop.pb.h"

namespace economy {

template <class Reply>
common::Bonuses ReceivedBonuses(const Reply& reply) {
  std::vector<proto::RewardInfo> received(reply.inventory_receive_list().begin(), reply.inventory_receive_list().end());
  received.insert(received.end(), reply.present_receive_list().begin(), reply.present_receive_list().end());
  return common::BonusFactory::CreateBonusListSummaryByRewardInfoList(received);
}

}  // namespace economy
