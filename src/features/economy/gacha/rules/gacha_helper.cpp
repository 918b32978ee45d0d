/*
 * Holds the gacha rules that the model, the buttons, the badge and the rates have in common. The
 * functions are stateless: they work on the rows passed in and look up pools, items and owned
 * tickets themselves. IsGuaranteed is the one place that reads a step's guarantee, and both the
 * balloons and the published rates rest on it. The two Convert functions turn a draw's result into
 * rewards that can be shown.
 */
#include "features/economy/gacha/rules/gacha_helper.h"

#include "app/clock/game_day.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "master/look_up.h"
#include "pmaster/item.pb.h"
#include "proto/reward.pb.h"
#include "schema/enumeration.h"

namespace economy {
namespace {

// Leaves out rewards that can't be shown: the player must still see the others.
void AppendShowable(common::Bonuses& bonuses, const google::protobuf::RepeatedPtrField<proto::RewardInfo>& rewards) {
  for (const auto& reward : rewards) {
    // The try stands inside the loop so that one bad reward doesn't end it. Errors other than
    // ArgumentError still go up to the caller.
    try {
      bonuses.push_back(common::BonusFactory::Create(reward));
    } catch (const engine::ArgumentError& error) {
      engine::LogError(error.what());
    }
  }
}

}  // namespace

// One draw per game day: the date of the last one must not fall on the same game day as now.
bool GachaHelper::CanDrawDate(const std::string& date, engine::DateTime now) { return !app::IsSameAppdate(date, now); }

// Type 1 resets when the game day changes and type 2 when the game week does. With another type
// nothing resets, however long ago the last draw was.
bool GachaHelper::CanReset(uint32_t resetType, engine::DateTime last, engine::DateTime now) {
  constexpr uint32_t kDaily = 1, kWeekly = 2;
  if (resetType == kWeekly) return !app::IsSameWeekdate(last, now);
  return resetType == kDaily && !app::IsSameAppdate(last, now);
}

uint32_t GachaHelper::GroupWeight(const pmaster::GachaOption& step, uint32_t group) {
  // The index is the group's number: group 3 takes group3_weight, and group 5 is out of range and
  // gets 0. Group 0 has no column and counts as 1, which matters only for a guaranteed draw
  // because Normal removes that group.
  const uint32_t weights[] = {1, step.group1_weight(), step.group2_weight(), step.group3_weight(),
                              step.group4_weight()};
  return group < std::size(weights) ? weights[group] : 0;
}

bool GachaHelper::IsGuaranteed(const pmaster::GachaOption& step, uint32_t group) {
  using enum GachaFixedLotType;
  const auto type = schema::Known<GachaFixedLotType>(step.fixed_lot_type());
  // GroupMore covers the named group and those above, so 3 means 3 and 4. The other two types
  // cover exactly the named group, and a type that isn't listed here guarantees nothing.
  if (type == GroupMore) return group >= step.fixed_lot_group();
  return (type == GroupSpec || type == GroupPossession) && group == step.fixed_lot_group();
}

std::optional<uint32_t> GachaHelper::GetFixedMinRarity(const pmaster::GachaOption& step) {
  std::optional<uint32_t> lowest;
  for (const auto* pool : GachaRepository::FindPools(step.gacha_pool_id())) {
    // UINT32_MAX lets the first guaranteed pool set the value. Rarities 4 and 3 give 3, and
    // without a guaranteed pool the result stays empty.
    if (IsGuaranteed(step, pool->group_id())) lowest = std::min(lowest.value_or(UINT32_MAX), pool->rarity());
  }
  return lowest;
}

uint32_t GachaHelper::GetTicketQuantity(uint32_t ticketItemId) {
  // An id of 0 means that the gacha takes no ticket.
  if (ticketItemId == 0) return 0;
  return static_cast<uint32_t>(
      app::GetItemQuantity(app::StoredContext::Instance(), proto::RewardItemCategory::Item, ticketItemId));
}

uint32_t GachaHelper::GetTicketIconId(uint32_t ticketItemId) {
  // Both a missing ticket and an id that isn't in the master data give icon 0.
  const auto item = ticketItemId == 0 ? nullptr : master::Find<pmaster::Item>(ticketItemId);
  return item ? item->resource_id() : 0;
}

app::Currency GachaHelper::ToCurrency(GachaPaymentType type) {
  using enum GachaPaymentType;
  using app::Currency;
  constexpr std::pair<GachaPaymentType, Currency> kCurrencies[] = {{PaidOrb, Currency::BlueOrb},
                                                                   {Orb, Currency::RedOrb},
                                                                   {Yell, Currency::YellPoint},
                                                                   {Ticket, Currency::Item},
                                                                   {Ad, Currency::WatchAds}};
  for (const auto& [payment, currency] : kCurrencies) {
    // A payment type that isn't in the table is logged and becomes None instead of stopping the
    // caller.
    if (payment == type) return currency;
  }
  engine::LogError(engine::Format("Invalid gacha payment type:{0}.", int(type)));
  return Currency::None;
}

common::Bonuses GachaHelper::ConvertToRewards(const proto::GachaResult& result) {
  common::Bonuses rewards;
  // Pieces that went to the inventory come first, followed by those sent as presents.
  AppendShowable(rewards, result.inventory());
  AppendShowable(rewards, result.present());
  return rewards;
}

common::Bonuses GachaHelper::ConvertToBonuses(const proto::GachaResult& result,
                                              master::Rows<pmaster::GachaPickup> pickups) {
  common::Bonuses bonuses;
  AppendShowable(bonuses, result.bonus());
  for (const auto* pickup : pickups) {
    // A pickup without a reward group has no bonus to mark.
    if (pickup->reward_group_id() == 0) continue;
    for (const auto& reward : common::BonusFactory::CreateListByGroupID(pickup->reward_group_id())) {
      // All currencies have id 0, so the kind must match too.
      for (auto& bonus : bonuses) bonus.displayPickupIconFlag |= bonus.type == reward.type && bonus.id == reward.id;
    }
  }
  return bonuses;
}

}  // namespace economy
