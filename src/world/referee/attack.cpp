#include "world/referee/attack.h"

#include <algorithm>

#include "engine/random/random.h"
#include "features/character/stats/rules/equipment_parameter.h"
#include "pmaster/monster.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "world/referee/skill_effects.h"

namespace world {
namespace {

using Ailment = proto::StatusAilment;
using Operation = messages::OperationType;
using Rating = messages::HitRating;
using Record = Deeds::Record;
using Stat = character::Parameter;

constexpr float kSecondsBetweenHits = 0.15f;
constexpr double kCriticalRate = 1.5;
constexpr float kGuardWear = 10;  // of an ordinary blow
constexpr float kBrittleRate = 0.1f;
constexpr uint32_t kMagicalAttack = 2;

bool IsMagical(const pmaster::SkillModule& module) { return module.atk_type() == kMagicalAttack; }

Rating RateBlow(const Fighter& user, const Fighter& target, engine::Random& random) {
  const double dodge = target.Stat(Stat::Dodge);
  double missChance = 0.25 * dodge / (1 + dodge + user.Stat(Stat::Accuracy));
  if (const auto* blindness = FindAilment(user.ailments, Ailment::Blind)) missChance += blindness->row->param1();
  if (!user.neverMisses && !target.IsStopped() && Chance(random, missChance)) return Rating::Miss;
  const double critical = user.Stat(Stat::Critical);
  return Chance(random, 0.05 + 0.5 * critical / (critical + 1000)) ? Rating::Critical : Rating::Normal;
}

double BaseDamage(const pmaster::SkillModule& module, const Fighter& user, const Fighter& target) {
  const double attack = user.Stat(Stat::PhyAtk);  // for magic, too: players see and raise no other
  const double defence = module.def_ignored() ? 0 : target.Stat(IsMagical(module) ? Stat::MagDef : Stat::PhyDef);
  return module.power_corr_value() * attack * attack / (1 + attack + defence) + module.skill_fixed_power();
}

// Below 1 the target resists the attack's element, above 1 it is weak to it.
double ElementRate(const pmaster::SkillModule& module, const Fighter& target) {
  if (module.atk_attr_id() == 0) return 1;
  const auto resistance = static_cast<Stat>(static_cast<uint32_t>(Stat::FireResist) + module.atk_attr_id() - 1);
  return 1 - target.stats.Get(resistance) * module.atk_attr_rate();
}

// The attacker's stats that raise damage against this opponent: by its race and category, or against players.
std::vector<Stat> PowersAgainst(const Fighter& opponent) {
  using character::EquipmentParameter;
  if (!opponent.monster) return {Stat::PvpAtk};
  return {EquipmentParameter::RaceConvertToPowerParameter(opponent.monster->race_id()),
          EquipmentParameter::MonsterCategoryConvertToPowerParameter(opponent.monster->category_id())};
}

// The resistance that counters such a stat. Both groups have the same order in the enumeration.
Stat ResistanceTo(Stat power) {
  constexpr auto kDistance = static_cast<uint32_t>(Stat::DragonResist) - static_cast<uint32_t>(Stat::DragonAtk);
  return power == Stat::None ? Stat::None : static_cast<Stat>(static_cast<uint32_t>(power) + kDistance);
}

// Damage multiplier of the attacker's weapon and the target's armour, which are made against races and categories.
double EquipmentRate(const Fighter& user, const Fighter& target) {
  double rate = 1;
  for (const Stat power : PowersAgainst(target)) rate += user.stats.Get(power);
  for (const Stat power : PowersAgainst(user)) rate -= target.stats.Get(ResistanceTo(power));
  return std::max(rate, 0.1);
}

// The damage left after the target's ailments Barrier and Guts.
int32_t Soften(int32_t damage, Fighter& target, engine::Random& random) {
  const auto barrier = std::ranges::find(target.ailments, Ailment::Barrier, &FighterAilment::Kind);
  if (barrier != target.ailments.end()) {
    const float absorbed = std::min(barrier->pool, static_cast<float>(damage));
    barrier->pool -= absorbed;
    damage -= static_cast<int32_t>(absorbed);
    if (barrier->pool <= 0) target.ailments.erase(barrier);
  }
  const auto* guts = FindAilment(target.ailments, Ailment::Guts);
  if (!guts || damage < target.hp || target.HpRate() < guts->row->param1() || !Chance(random, guts->row->param2()))
    return damage;
  RemoveAilment(target.ailments, Ailment::Guts);
  return target.hp - 1;
}

// A frozen target with little HP left is killed by the next blow.
bool IsBrittle(const Fighter& target) { return target.Has(Ailment::Frozen) && target.HpRate() <= kBrittleRate; }

void Shatter(Fighter& target, float interval, Hits& hits) {
  if (!target.IsAlive()) return;
  target.AddHp(-target.hp);
  hits.emplace_back(HitOn(target, Operation::Frozen, 0)).interval = interval;
}

void WearGuard(float amount, Fighter& user, Fighter& target, float interval, Hits& hits) {
  if (target.breakGauge.IsBroken()) user.deeds.Note(Deeds::Condition::AttackBreak);
  const int32_t worn = target.breakGauge.Wear(amount);
  if (worn == 0) return;
  hits.emplace_back(HitOn(target, Operation::DamageBreakGauge, worn)).interval = interval;
  if (!target.breakGauge.IsBroken()) return;
  const auto& effects = target.breakGauge.Setting();
  Modify(effects.break_monster_target_param_group(), target, hits);
  Inflict(effects.break_monster_status_ailment_group_id(), target, hits);
  Modify(effects.break_player_target_param_group(), user, hits);
  Inflict(effects.break_player_status_ailment_group_id(), user, hits);
}

void StrikeBack(int32_t damage, bool isMagical, Fighter& user, Fighter& target, Hits& hits) {
  const auto hurt = [&](Operation how, double amount) {
    // A counter never kills, since the attacker still has to end its turn.
    const int32_t counted = user.AddHp(-std::min(static_cast<int32_t>(amount), user.hp - 1));
    if (counted > 0) hits.push_back(HitOn(user, how, counted));
  };
  hurt(Operation::Counter, damage * TakeCounterRate(target.ailments, isMagical));
  hurt(Operation::Counterattack, TakeCounterattack(target));
}

void NoteBlow(Fighter& user, Fighter& target, Rating rating) {
  if (rating == Rating::Miss) {
    target.deeds.Note(Record::Avoidance);
    user.deeds.Forget(Record::ConsecutiveHit);
    return user.combo.End();
  }
  for (const auto record : {Record::Hit, Record::ConsecutiveHit}) user.deeds.Note(record);
  target.deeds.Note(Record::TakeDamage);
  if (!user.monster) user.combo.Land();
  if (rating != Rating::Critical) return;
  user.deeds.Note(Record::GiveCritical);
  target.deeds.Note(Record::TakeCritical);
}

}  // namespace

bool Attack(const pmaster::SkillModule& module, Fighter& user, Fighter& target, engine::Random& random, Hits& hits) {
  const bool isMagical = IsMagical(module);
  const double element = ElementRate(module, target);
  const double steady = element * EquipmentRate(user, target);
  const float wear = kGuardWear * std::max(module.break_damage_skill_rate(), 1.f) * (element > 1 ? 2 : 1);
  int32_t dealt = 0;
  for (uint32_t blow = 0; blow < std::max(module.atk_times(), 1u); ++blow) {
    auto hit = HitOn(target, Operation::DamageHp, 0);
    hit.interval = static_cast<float>(blow) * kSecondsBetweenHits;
    hit.rating = RateBlow(user, target, random);
    NoteBlow(user, target, hit.rating);
    if (hit.rating == Rating::Miss) {
      hits.push_back(hit);
      continue;
    }
    const double critical = hit.rating == Rating::Critical ? kCriticalRate + user.stats.Get(Stat::CriticalDmgUp) : 1;
    const double rate = steady * critical * target.breakGauge.DamageRate() * random.Range(0.95f, 1.05f);
    const double full = BaseDamage(module, user, target) * rate;
    const int32_t damage =
        std::max(1, static_cast<int32_t>(ChangeDamage(full, user.ailments, target.ailments, isMagical)));
    const bool isBrittle = IsBrittle(target);  // checked before the blow: a target saved by Guts stays alive
    hit.relativeValue = Soften(damage, target, random);
    user.strongestBlow = std::max(user.strongestBlow, hit.relativeValue);
    hit.special = static_cast<int32_t>(hit.relativeValue * (1 - 1 / std::max(element, 0.1)));
    hits.push_back(hit);
    dealt += target.AddHp(-hit.relativeValue);
    if (isBrittle) Shatter(target, hit.interval, hits);
    if (!target.IsAlive()) {
      user.deeds.Note(Deeds::Condition::Defeat);
      break;
    }
    RemoveAilment(target.ailments, Ailment::Sleep);
    WearGuard(wear, user, target, hit.interval, hits);
  }
  if (dealt > 0) StrikeBack(dealt, isMagical, user, target, hits);
  const auto absorbed = static_cast<int32_t>(static_cast<float>(dealt) * module.absorption_rate());
  if (const int32_t counted = user.AddHp(absorbed)) hits.push_back(HitOn(user, Operation::AbsorptionHp, counted));
  return dealt > 0;
}

}  // namespace world
