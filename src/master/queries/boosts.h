// Boosts: temporary bonuses on a value, such as a price or a reward.

#pragma once

#include "app/clock/app_date_time.h"
#include "engine/rx/observable.h"
#include "master/master_data.h"

namespace pmaster {
class Boost;
class BoostGroup;
}  // namespace pmaster
namespace app {
class StoredContext;
}
namespace proto {
enum BoostOpType_Enum : int;
enum BoostSourceMain_Enum : int;
}  // namespace proto

namespace master {

// The combined effect of all boosts on a value: add an amount, or multiply by 1 + value.
struct BoostRate {
  proto::BoostOpType_Enum type = {};  // None without a boost
  float value = 0;
};

struct BoostMaster {
  using Source = proto::BoostSourceMain_Enum;  // the kind of value that a boost changes
  using DateTime = engine::DateTime;

  static RowPtr<pmaster::Boost> FindBySourceMain(uint32_t sourceMain);
  static List<pmaster::Boost> FindBySourceMain(uint32_t sourceMain, uint32_t sourceType);

  // Active boosts for a kind of value: those for everybody, and those that the player owns.
  static List<pmaster::Boost> GetBoosts(const app::StoredContext& player, Source sourceMain,
                                        DateTime time = app::AppDateTime::Now());
  static bool IsBoostAvailable(const app::StoredContext& player, Source sourceMain);
  // Emits the first active boost, or null, whenever the player's boosts change.
  static rx::Observable<const pmaster::Boost*> ObserveBoostAvailable(const app::StoredContext& player,
                                                                     Source sourceMain);

  // In each group only the strongest boost counts.
  static BoostRate GetBoostValueRate(const app::StoredContext& player, Source sourceMain);
  static uint32_t GetBoostValue(const app::StoredContext& player, Source sourceMain, uint32_t value);
  static uint32_t GetBoostValue(BoostRate rate, uint32_t value);
};

struct BoostGroupMaster {
  static Rows<pmaster::BoostGroup> FindAll();
  static Rows<pmaster::BoostGroup> FindAllById(uint32_t id);
};

// Tells whether the boost applies to all members of a guild.
bool IsGuildMember(const pmaster::Boost* boost);
bool IsGuildMember(const pmaster::BoostGroup& row);
bool IsInSession(const pmaster::Boost& boost, engine::DateTime time = app::AppDateTime::Now());

}  // namespace master
