/*
 * Finds the boosts of a pack by following its reward group to the items of category BoostGroup,
 * from each of these to its group's rows, and from there to the boost itself.
 */
#include "features/economy/shop/rules/boost_pack.h"

#include <algorithm>

#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/queries/boosts.h"
#include "pmaster/item.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_item.pb.h"

namespace economy {

master::List<pmaster::Boost> BoostsOf(const pmaster::ShopItem& pack) {
  master::List<pmaster::Boost> boosts;
  if (pack.bonus_reward_group_id() == 0) return boosts;
  for (const auto& bonus : common::BonusFactory::CreateListByGroupID(pack.bonus_reward_group_id())) {
    if (!bonus.item || bonus.item->type() != proto::ItemCategory::BoostGroup) continue;
    const auto rows = master::BoostGroupMaster::FindAllById(bonus.item->sub_category());
    // Only the row with seq 1 stands for the group, so a group of several rows adds one boost. A
    // group without that row, or whose boost isn't found, is left out.
    const auto lead = std::ranges::find(rows, 1u, &pmaster::BoostGroup::seq);
    const auto boost = lead == rows.end() ? nullptr : master::Find<pmaster::Boost>((*lead)->boost_id());
    if (boost) boosts.push_back(&*boost);
  }
  return boosts;
}

}  // namespace economy
