/*
 * Finds the boosts in effect for a kind of value and combines them into one rate. GetBoosts
 * selects rows by source and checks them against their own period or the player's stored boosts;
 * the availability checks and the rate build on its result. GetBoostValueRate then keeps one boost
 * per group and adds up those of one operation type, and GetBoostValue applies the sum to a
 * number.
 */
#include "master/queries/boosts.h"

#include <unordered_set>

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "engine/values/rounding.h"
#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_character.pb.h"
#include "schema/enumeration.h"

namespace master {

using namespace pmaster;
using app::AppDateTime;
using app::StoredContext;
using proto::BoostEffectTarget;
using proto::BoostOpType;
using proto::StoredBoost;

RowPtr<Boost> BoostMaster::FindBySourceMain(uint32_t sourceMain) { return FirstWith<&Boost::source_main>(sourceMain); }
List<Boost> BoostMaster::FindBySourceMain(uint32_t sourceMain, uint32_t sourceType) {
  return Where(AllWith<&Boost::source_main>(sourceMain),
               [sourceType](const auto& boost) { return boost.source_type() == sourceType; });
}

List<Boost> BoostMaster::GetBoosts(const StoredContext& player, Source sourceMain, DateTime time) {
  if (sourceMain == proto::BoostSourceMain::None) return {};
  std::unordered_set<uint32_t> held;
  for (const auto& [id, boost] : player.Get<StoredBoost>())
    if (AppDateTime::IsBefore(time, boost->expired_at())) held.insert(boost->boost_id());

  // A boost for everybody depends on its own period and needs no stored boost. For other targets
  // only an unexpired stored boost counts, and the row's period is not checked.
  return Where(Rows<Boost>(FindBySourceMain(sourceMain, proto::BoostSourceType::Function)), [&](const Boost& boost) {
    return boost.effect_target() == BoostEffectTarget::All ? IsInSession(boost, time) : held.contains(boost.id());
  });
}

bool BoostMaster::IsBoostAvailable(const StoredContext& player, Source sourceMain) {
  return !GetBoosts(player, sourceMain).empty();
}

rx::Observable<const Boost*> BoostMaster::ObserveBoostAvailable(const StoredContext& player, Source sourceMain) {
  // Captures the player by reference, so the player must outlive the subscription. The time is
  // read anew at each emission.
  return player.ObserveStoredData<StoredBoost>().Select([&player, sourceMain](const auto&) -> const Boost* {
    const auto acting = GetBoosts(player, sourceMain);
    return acting.empty() ? nullptr : acting.front();
  });
}

BoostRate BoostMaster::GetBoostValueRate(const StoredContext& player, Source sourceMain) {
  // Values 0.2 and 0.5 in one group and 0.1 in another leave 0.5 and 0.1, which add up to 0.6 if
  // their types match. Of equal values the first stays.
  List<Boost> strongest;
  for (const auto* boost : GetBoosts(player, sourceMain)) {
    const auto rival = std::ranges::find(strongest, boost->group_id(), &Boost::group_id);
    if (rival == strongest.end())
      strongest.push_back(boost);
    else if (boost->op_value() > (*rival)->op_value())
      *rival = boost;
  }

  BoostRate rate;
  for (const auto* boost : strongest) {
    const auto type = schema::Known<proto::BoostOpType_Enum>(boost->op_type());
    if (type == BoostOpType::None) continue;
    // The first boost with a type other than None decides the type. Later ones of another type are
    // logged and left out, as an amount and a factor cannot be added together.
    if (rate.type != BoostOpType::None && rate.type != type) {
      engine::LogError(engine::Format("Boost rate type is not matched, current: {0} new: id {1} type {2}",
                                      engine::EnumName(rate.type), boost->id(), boost->op_type()));
      continue;
    }
    rate.type = type;
    rate.value += boost->op_value();
  }
  return rate;
}

uint32_t BoostMaster::GetBoostValue(const StoredContext& player, Source sourceMain, uint32_t value) {
  return GetBoostValue(GetBoostValueRate(player, sourceMain), value);
}

// Calculates in single precision like the server. The result is never negative.
uint32_t BoostMaster::GetBoostValue(BoostRate rate, uint32_t value) {
  // A rate of 0.5 turns 200 into 1.5 * 200 = 300.
  if (rate.type == BoostOpType::Multiple)
    return engine::TruncateTo<uint32_t>((rate.value + 1) * static_cast<float>(value));
  // Drops the fraction of the amount before adding: 2.7 on 100 gives 102. The sum is a double,
  // which holds every uint32_t exactly.
  if (rate.type == BoostOpType::Add) return engine::TruncateTo<uint32_t>(value + std::trunc(double(rate.value)));
  return value;
}

Rows<BoostGroup> BoostGroupMaster::FindAll() { return MasterRepository::Get<BoostGroup>(); }
Rows<BoostGroup> BoostGroupMaster::FindAllById(uint32_t id) { return AllWith<&BoostGroup::id>(id); }

// Null counts as no guild boost, so callers can pass the result of a look-up directly.
bool IsGuildMember(const Boost* boost) { return boost && boost->effect_target() == BoostEffectTarget::GuildMember; }
bool IsGuildMember(const BoostGroup& row) { return IsGuildMember(Find<pmaster::Boost>(row.boost_id())); }
bool IsInSession(const Boost& boost, engine::DateTime time) { return IsInPeriod(boost, time); }

}  // namespace master
