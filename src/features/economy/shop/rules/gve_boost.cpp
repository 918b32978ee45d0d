/*
 * Decides whether a boost for the guild contest can be bought now and how many would last until
 * the round ends. The constructor resolves the shop item to its boost and notes when the one
 * already held runs out; the other methods compare that time with the contest, which they read
 * from the shared user data on each call. Assault orders have conditions of their own: a guild
 * right, a limit on their number and a round in which the next one would start.
 */
#include "features/economy/shop/rules/gve_boost.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/localization.h"
#include "features/economy/shop/rules/shop_item.h"
#include "features/guild/gve/rules/gve_entry.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "features/guild/members/rules/guild_rights.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/gvg.pb.h"

namespace economy {
namespace {

using app::AppDateTime;
using app::Term;
using engine::DateTime;

const pmaster::Boost& BoostOf(const ShopItem& item) {
  const auto configs = item.SpecialItemConfigList();
  if (item.ItemType() != proto::ShopItemType::Boost || configs.empty())
    throw engine::ArgumentError("This is no boost for the contest: " + std::to_string(item.Id()), "item");
  const auto group = master::BoostGroupMaster::FindAllById(configs.front()->param1());
  // The first row of the group decides the boost. Each failure on the way throws, so the
  // constructor never finishes without a boost.
  const auto boost = group.empty() ? nullptr : master::Find<pmaster::Boost>(group.front()->boost_id());
  if (!boost) throw engine::ArgumentError("The boost is missing of shop item " + std::to_string(item.Id()), "item");
  return *boost;
}

DateTime EndOf(const app::StoredContext& stored, const pmaster::Boost& boost) {
  const auto held = app::FindRecordIf(stored.Get<proto::StoredBoost>(),
                                      [&](const auto& record) { return record.boost_id() == boost.id(); });
  const auto end = held ? AppDateTime::TryParseDateTime(held->expired_at()) : std::nullopt;
  // A boost that isn't held, has run out or has an end that can't be parsed counts as ending now,
  // so the result is never in the past.
  return std::max(end.value_or(DateTime()), AppDateTime::Now());
}

bool IsInARound(const guild::GvESchedule& contest, DateTime time) {
  const int rounds = int(contest.GetMaster()->total_round());
  for (int round = 1; round <= rounds; ++round) {
    // The start belongs to the round and the end doesn't: a round from 12:00 to 13:00 contains
    // 12:00 but not 13:00.
    if (contest.GetDateRoundStart(round) <= time && time < contest.GetDateRoundEnd(round)) return true;
  }
  return false;
}

}  // namespace

// `runsUntil` is computed from `boost`, so the class must declare `boost` before it. It is read
// once here; after a purchase a new GvEBoost is needed to see the later end.
GvEBoost::GvEBoost(const ShopItem& item)
    : item(item),
      boost(BoostOf(item)),
      maxAssultOrderCount(
          master::MasterUtil::TryGetConstantValue<uint32_t>("gve_assult_order_limit_value").value_or(0)),
      runsUntil(EndOf(item.UserData()->Stored(), boost)) {}

bool GvEBoost::IsAssultOrder() const { return boost.source_main() == proto::BoostSourceMain::GveAssultBust; }

uint32_t GvEBoost::RemainingAssaultOrders() const {
  const auto* const contest = item.UserData()->Contest();
  const uint32_t given = contest ? contest->GetGvETopResponse()->gve().assult_bust_cnt() : 0;
  // The min keeps the unsigned subtraction from wrapping: a limit of 3 with 5 given leaves 0.
  // Without a contest none count as given, and a limit missing from the constants is 0, which
  // leaves no orders at all.
  return maxAssultOrderCount - std::min(given, maxAssultOrderCount);
}

std::string GvEBoost::Refusal() const {
  ShopUserData& userData = *item.UserData();
  const auto* const contest = userData.Contest();
  const bool isInBattle = contest && guild::CanFightInGvE(*contest);
  if (!IsAssultOrder()) {
    if (!isInBattle) return Term("Shop/ExpiredPurchase");
    // `isInBattle` includes that there is a contest, so the pointer needs no further check here or
    // below. A boost that already outlasts the round can't be extended.
    return runsUntil > contest->GetCurrentRoundEnd() ? Term("Shop/InvalidRemainTimeGvEBoost").ToString() : "";
  }
  if (!isInBattle || !userData.May(guild::GuildRight::OrderAssaults))
    return Term("Shop/InvalidTermAssultOrderPurchase");
  if (RemainingAssaultOrders() == 0) return Term("Shop/PurchaseFailureByAmountLimitation");
  // What is tested is the moment the running order ends, not the present, so a purchase is refused
  // when that moment falls between rounds.
  return IsInARound(*contest, runsUntil) ? "" : Term("Shop/InvalidRemainTimeAssultOrder").ToString();
}

uint32_t GvEBoost::CountUntilRoundEnd() const {
  const auto* const contest = item.UserData()->Contest();
  const auto seconds = contest ? int64_t((contest->GetCurrentRoundEnd() - runsUntil).TotalSeconds()) : 0;
  const int64_t unit = int64_t{60} * boost.effect_time();
  // Rounds up: with 1,500 seconds left and an effect_time of 10, the unit is 600 and (1,500 + 599)
  // / 600 gives 3. If no time is left or effect_time is 0, the answer is 0 and nothing is divided.
  return seconds <= 0 || unit == 0 ? 0 : uint32_t((seconds + unit - 1) / unit);
}

}  // namespace economy
