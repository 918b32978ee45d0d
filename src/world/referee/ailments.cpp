#include "world/referee/ailments.h"

#include <algorithm>
#include <cmath>

#include "engine/random/random.h"
#include "master/battle_property_indices.h"
#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "world/referee/skill_effects.h"

namespace world {
namespace {

using Ailment = proto::StatusAilment;
using Operation = messages::OperationType;

enum class School { Any, Physical, Magical };

bool Covers(School school, bool isMagical) { return school == School::Any || (school == School::Magical) == isMagical; }

struct DamageRule {
  AilmentKind kind;
  School school;
  bool isAttackers;
  float sign;  // of param1
};

// On the target's side, param2 is the most that one blow changes by, and param3 the number of blows.
constexpr DamageRule kDamageRules[] = {
    {Ailment::PhyGivenDamage, School::Physical, true, 1},
    {Ailment::MagGivenDamage, School::Magical, true, 1},
    {Ailment::AllGivenDamage, School::Any, true, 1},
    {Ailment::PhyGivenDamageDecrease, School::Physical, true, 1},
    {Ailment::MagGivenDamageDecrease, School::Magical, true, 1},
    {Ailment::AllGivenDamageDecrease, School::Any, true, 1},
    {Ailment::PhyTakenDamage, School::Physical, false, -1},
    {Ailment::MagTakenDamage, School::Magical, false, -1},
    {Ailment::AllTakenDamage, School::Any, false, -1},
    {Ailment::PhyTakenDamageIncrease, School::Physical, false, 1},
    {Ailment::MagTakenDamageIncrease, School::Magical, false, 1},
    {Ailment::AllTakenDamageIncrease, School::Any, false, 1},
};

constexpr std::pair<AilmentKind, School> kCounters[] = {{Ailment::PhyCounter, School::Physical},
                                                        {Ailment::MagCounter, School::Magical},
                                                        {Ailment::AllCounter, School::Any}};

FighterAilment* Find(Ailments& ailments, AilmentKind kind) {
  return const_cast<FighterAilment*>(FindAilment(ailments, kind));
}

// `mostUses` 0 means no limit.
void CountUse(Ailments& ailments, FighterAilment& ailment, float mostUses) {
  ++ailment.uses;
  if (mostUses > 0 && static_cast<float>(ailment.uses) >= mostUses) RemoveAilment(ailments, ailment.Kind());
}

// An ailment that regularly changes HP by the share param1 of the maximum.
struct TickRule {
  using Param = float (pmaster::StatusAilment::*)() const;

  AilmentKind kind;
  Operation shown;
  int sign;
  Param interval, limit;  // in seconds, and of the HP each time; null or 0 where the row says nothing
};

constexpr TickRule kTickRules[] = {
    {Ailment::Poison, Operation::Poison, -1, &pmaster::StatusAilment::param2, nullptr},
    {Ailment::DotParalysis, Operation::DotParalysis, -1, nullptr, &pmaster::StatusAilment::param2},
    {Ailment::HpRegeneration, Operation::HpRegeneration, 1, &pmaster::StatusAilment::param2, nullptr}};

bool IsDue(FighterAilment& ailment, float interval) {
  if (ailment.sinceTick < interval) return false;
  ailment.sinceTick -= interval;
  return true;
}

void TickHp(Fighter& fighter, FighterAilment& ailment, const TickRule& rule, Hits& ticks) {
  const auto given = [&](TickRule::Param param, float otherwise) {
    const float value = param ? (ailment.row->*param)() : 0;
    return value > 0 ? value : otherwise;
  };
  if (!IsDue(ailment, given(rule.interval, 3))) return;
  const float share = static_cast<float>(fighter.MaxHp()) * ailment.row->param1();
  const auto amount = static_cast<int32_t>(std::min(share, given(rule.limit, share)));
  // Ticks never kill.
  const int32_t counted = fighter.AddHp(rule.sign < 0 ? -std::min(amount, fighter.hp - 1) : amount);
  if (counted > 0) ticks.push_back(HitOn(fighter, rule.shown, counted));
}

void CountDown(FighterAilment& fate, Hits& ticks, const Fighter& fighter) {
  if (IsDue(fate, 1) && fate.left > 0)
    ticks.push_back(HitOn(fighter, Operation::Fate, static_cast<int32_t>(std::lround(fate.left))));
}

}  // namespace

FighterAilment::FighterAilment(const pmaster::StatusAilment& row)
    : row(&row),
      stopsActions(
          master::FirstWith<&pmaster::StatusAilmentGroup::id>(row.status_ailment_group_id())->stop_act_flag() != 0),
      left(row.duration()) {}

AilmentKind FighterAilment::Kind() const { return static_cast<AilmentKind>(row->status_ailment_group_id()); }

uint8_t FighterAilment::PropertyIndex() const {
  return static_cast<uint8_t>(master::BattlePropertyIndices().ResolveAilmentIndex(static_cast<uint8_t>(Kind())));
}

const FighterAilment* FindAilment(const Ailments& ailments, AilmentKind kind) {
  const auto found = std::ranges::find(ailments, kind, &FighterAilment::Kind);
  return found == ailments.end() ? nullptr : &*found;
}

bool RemoveAilment(Ailments& ailments, AilmentKind kind) {
  return std::erase_if(ailments, [kind](const auto& ailment) { return ailment.Kind() == kind; }) > 0;
}

double ChangeDamage(double damage, Ailments& attackers, Ailments& targets, bool isMagical) {
  for (const auto& rule : kDamageRules) {
    auto* const ailment = Find(rule.isAttackers ? attackers : targets, rule.kind);
    if (!ailment || !Covers(rule.school, isMagical)) continue;
    const auto& row = *ailment->row;
    const double change = damage * rule.sign * row.param1();
    const double most = rule.isAttackers || row.param2() == 0 ? std::abs(change) : std::abs(row.param2());
    damage = std::max(damage + std::clamp(change, -most, most), 0.);
    if (!rule.isAttackers) CountUse(targets, *ailment, row.param3());
  }
  const auto* stance = FindAilment(targets, Ailment::Counterattack);
  return stance ? damage * (1 - stance->row->param4()) : damage;
}

double TakeCounterRate(Ailments& ailments, bool isMagical) {
  double rate = 0;
  for (const auto& [kind, school] : kCounters) {
    auto* const ailment = Find(ailments, kind);
    if (!ailment || !Covers(school, isMagical)) continue;
    rate += ailment->row->param1();
    CountUse(ailments, *ailment, ailment->row->param3());
  }
  return rate;
}

double TakeCounterattack(Fighter& fighter) {
  auto* const stance = Find(fighter.ailments, Ailment::Counterattack);
  if (!stance) return 0;
  const auto& row = *stance->row;
  const auto stat = static_cast<character::Parameter>(static_cast<uint32_t>(row.param1()) - 1);
  const double damage = fighter.Stat(stat) * row.param2();
  CountUse(fighter.ailments, *stance, row.param3());
  return row.param5() > 0 ? std::min<double>(damage, row.param5()) : damage;
}

Hits AdvanceAilments(Fighter& fighter, float seconds) {
  Hits ticks;
  for (auto& ailment : fighter.ailments) {
    ailment.left -= seconds;
    ailment.sinceTick += seconds;
    if (ailment.Kind() == Ailment::Fate) CountDown(ailment, ticks, fighter);
    const auto* rule = std::ranges::find(kTickRules, ailment.Kind(), &TickRule::kind);
    if (rule != std::end(kTickRules)) TickHp(fighter, ailment, *rule, ticks);
  }
  const auto* fate = FindAilment(fighter.ailments, Ailment::Fate);
  const bool isDoomed = fate && fate->left <= 0;
  std::erase_if(fighter.ailments, [](const auto& ailment) { return ailment.left <= 0; });
  if (!isDoomed) return ticks;
  fighter.AddHp(-fighter.hp);
  ticks.push_back(HitOn(fighter, Operation::Fate, 0));
  return ticks;
}

Hits MissTurn(Fighter& fighter, engine::Random& random) {
  const auto strikes = [&](AilmentKind kind, float (pmaster::StatusAilment::*chance)() const) {
    const auto* ailment = FindAilment(fighter.ailments, kind);
    return ailment && Chance(random, (ailment->row->*chance)());
  };
  if (strikes(Ailment::Paralysis, &pmaster::StatusAilment::param1)) return {HitOn(fighter, Operation::Paralysis, 0)};
  if (strikes(Ailment::DotParalysis, &pmaster::StatusAilment::param3))
    return {HitOn(fighter, Operation::DotParalysis, 0)};
  if (!strikes(Ailment::Confusion, &pmaster::StatusAilment::param1)) return {};
  // A confused fighter hurts itself, since a deck has one character on the field.
  constexpr float kSelfHarm = 0.05f;
  const auto harm = std::min(static_cast<int32_t>(static_cast<float>(fighter.MaxHp()) * kSelfHarm), fighter.hp - 1);
  return {HitOn(fighter, Operation::Confusion, 0), HitOn(fighter, Operation::SelfHarm, fighter.AddHp(-harm))};
}

}  // namespace world
