/*
 * Computes what the VIP screens show: progress to the next rank, the privileges of two ranks side
 * by side, and whether the daily reward waits. Ranks come from master data and the player's state
 * from the stored record. Privileges are driven by a table of member pointers, so one loop formats
 * them all. The badge combines the stored record with a clock, because either can change the
 * answer.
 */
#include "features/economy/passes/rules/vip.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "pmaster/shop.pb.h"
#include "puser/player.pb.h"

namespace economy {
namespace {

using pmaster::Vip;

// The privileges of a VIP rank, in display order.
struct PrivilegeKind {
  const char *name, *unit;  // terms; without a unit the value stands alone
  // Each row sets either `count` or `rate`. ValueOf calls `count` whenever `rate` is null, so a
  // row with neither would call through a null pointer.
  uint32_t (Vip::*count)() const;
  float (Vip::*rate)() const = nullptr;  // set for privileges that are a rate, not a count
};
constexpr PrivilegeKind kPrivileges[] = {
    {"Shop/VipBonusPoint", nullptr, &Vip::point},
    {"Shop/VipBonusItemBox", "Shop/VipBonusUnitSpace", &Vip::itembox},
    {"Shop/VipBonusAutoBattleCountLimit", "Shop/VipBonusUnitTimes", &Vip::auto_battle_count_limit},
    {"Shop/VipExpBoostRate", "Shop/VipBonusUnitPercent", nullptr, &Vip::exp_boost_rate},
    {"Shop/VipBonusArenaLimit", "Shop/VipBonusUnitTimes", &Vip::arena_limit},
    {"Shop/VipBonusContinue", "Shop/VipBonusUnitTimes", &Vip::continue_},
    {"Shop/VipBonusAncientTowerLimit", "Shop/VipBonusUnitTimes", &Vip::ancient_tower_limit},
    {"Shop/VipBonusAncientTowerBoost", "Shop/VipBonusUnitPercent", nullptr, &Vip::ancient_tower_boost},
    {"Shop/VipBonusFriendLimit", "Shop/VipBonusUnitPersons", &Vip::friend_limit},
};

std::string ValueOf(const PrivilegeKind& kind, const Vip& rank) {
  const std::string value =
      kind.rate ? engine::Format("{0:0.00}", (rank.*kind.rate)()) : app::ToCommaString((rank.*kind.count)());
  return kind.unit ? app::Term(kind.unit, value).ToString() : value;
}

}  // namespace

puser::Vip VipSystem::Player() {
  const auto stored = app::StoredContext::Instance().Get<puser::Vip>();
  return stored ? *stored : puser::Vip();
}

uint32_t VipSystem::GetMaxRank() { return master::Largest<&Vip::rank>(master::MasterRepository::Get<Vip>()); }

VipProgress VipProgress::Of(const puser::Vip& player) {
  // Also covers a rank above the highest one in the master data. The highest rank reports no
  // missing points and a full gauge.
  if (player.rank() >= VipSystem::GetMaxRank()) return {true, 0, 1};
  const auto rank = master::VipMaster::FindByRank(player.rank()),
             next = master::VipMaster::FindByRank(player.rank() + 1);
  // A gap in the rank rows is treated like the highest rank, since there is no target to measure
  // against.
  if (!next) return {true, 0, 1};
  // Taking the smaller value keeps begin at or below end, which std::clamp requires. Without a row
  // for the current rank, counting starts at 0.
  const uint32_t begin = rank ? std::min(rank->point(), next->point()) : 0, end = next->point();
  const uint32_t points = std::clamp(player.point(), begin, end);
  // With ranks at 100 and 300 and a player at 150, 150 points are missing and the gauge is at 50 /
  // 200 = 0.25. Equal bounds give a full gauge instead of a division by zero.
  return {false, end - points, end == begin ? 1 : static_cast<float>(points - begin) / static_cast<float>(end - begin)};
}

std::vector<VipPrivilege> VipPrivilegesOf(const Vip& rank, const Vip* next) {
  std::vector<VipPrivilege> privileges;
  for (const auto& kind : kPrivileges) {
    // The formatted texts are compared, not the numbers, so rates that differ beyond the second
    // decimal don't count as a change.
    const std::string value = ValueOf(kind, rank), nextValue = next ? ValueOf(kind, *next) : "-";
    privileges.push_back({app::Term(kind.name), value, nextValue, next && nextValue != value});
  }
  return privileges;
}

bool VipBadge::IsReceiveDailyBadge(const std::string& receivedAt, engine::DateTime now) {
  const auto last = app::AppDateTime::TryParseDateTime(receivedAt);
  // A time that can't be parsed counts as never received, so the badge shows.
  return !last || !app::IsSameAppdate(*last, now);
}

rx::Observable<bool> VipBadge::ObserveBadge(const rx::Observable<engine::DateTime>& clock) {
  const auto records = app::StoredContext::Instance().ObserveStoredData<puser::Vip>();
  // CombineLatest emits once both sources have delivered a value. After that the badge can return
  // at a new game day without a new record.
  return records.CombineLatest(clock)
      .Select([](const auto& both) { return IsReceiveDailyBadge(both.first->daily_reward_received_at(), both.second); })
      .DistinctUntilChanged();
}

}  // namespace economy
