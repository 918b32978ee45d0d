// Boosts: bonuses that change a number of the game for a while, such as a price or a reward.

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

// What all boosts of one place do together: add an amount, or multiply by 1 + value.
struct BoostRate {
  proto::BoostOpType_Enum type = {};  // None: no boost
  float value = 0;
};

struct BoostMaster {
  using Source = proto::BoostSourceMain_Enum;  // the place that a boost acts on
  using DateTime = engine::DateTime;

  static RowPtr<pmaster::Boost> FindBySourceMain(uint32_t sourceMain);
  static List<pmaster::Boost> FindBySourceMain(uint32_t sourceMain, uint32_t sourceType);

  // Those that act on the place: for everybody, or because the player holds them.
  static List<pmaster::Boost> GetBoosts(const app::StoredContext& player, Source sourceMain,
                                        DateTime time = app::AppDateTime::Now());
  static bool IsBoostAvailable(const app::StoredContext& player, Source sourceMain);
  // The first that acts, or null, each time the player's boosts change.
  static rx::Observable<const pmaster::Boost*> ObserveBoostAvailable(const app::StoredContext& player,
                                                                     Source sourceMain);

  // Only the strongest boost of a group counts.
  static BoostRate GetBoostValueRate(const app::StoredContext& player, Source sourceMain);
  static uint32_t GetBoostValue(const app::StoredContext& player, Source sourceMain, uint32_t value);
  static uint32_t GetBoostValue(BoostRate rate, uint32_t value);
};

struct BoostGroupMaster {
  static Rows<pmaster::BoostGroup> FindAll();
  static Rows<pmaster::BoostGroup> FindAllById(uint32_t id);
};

// Whether it acts for the members of a guild.
bool IsGuildMember(const pmaster::Boost* boost);
bool IsGuildMember(const pmaster::BoostGroup& row);
bool IsInSession(const pmaster::Boost& boost, engine::DateTime time = app::AppDateTime::Now());

}  // namespace master
