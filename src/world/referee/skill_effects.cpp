#include "world/referee/skill_effects.h"

#include <algorithm>

#include "engine/random/random.h"
#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_battle.pb.h"

namespace world {
namespace {

using Stat = character::Parameter;
using Rating = messages::HitRating;
using Operation = messages::OperationType;

constexpr float kSecondsBetweenHits = 0.15f;
constexpr double kCriticalRate = 1.5;
constexpr uint32_t kMagicalAttack = 2;

bool Chance(engine::Random& random, double probability) { return random.Range(0.f, 1.f) <= probability; }

Rating RateAttack(const Fighter& user, const Fighter& target, engine::Random& random) {
  const double dodge = target.Stat(Stat::Dodge);
  double missChance = 0.25 * dodge / (1 + dodge + user.Stat(Stat::Accuracy));
  if (const auto* blindness = user.FindAilment(proto::StatusAilment::Blind)) missChance += blindness->row->param1();
  if (!target.IsStopped() && Chance(random, missChance)) return Rating::Miss;
  const double critical = user.Stat(Stat::Critical);
  return Chance(random, 0.05 + 0.5 * critical / (critical + 1000)) ? Rating::Critical : Rating::Normal;
}

double BaseDamage(const pmaster::SkillModule& module, const Fighter& user, const Fighter& target) {
  const bool isMagical = module.atk_type() == kMagicalAttack;
  const double attack = user.Stat(isMagical ? Stat::MagAtk : Stat::PhyAtk);
  const double defence = module.def_ignored() ? 0 : target.Stat(isMagical ? Stat::MagDef : Stat::PhyDef);
  return module.power_corr_value() * attack * attack / (1 + attack + defence) + module.skill_fixed_power();
}

// Whether any blow landed.
bool Attack(const pmaster::SkillModule& module, Fighter& user, Fighter& target, engine::Random& random, Hits& hits) {
  int32_t dealt = 0;
  for (uint32_t blow = 0; blow < std::max(module.atk_times(), 1u) && target.IsAlive(); ++blow) {
    auto& hit = hits.emplace_back(HitOn(target, Operation::DamageHp, 0));
    hit.interval = static_cast<float>(blow) * kSecondsBetweenHits;
    hit.rating = RateAttack(user, target, random);
    if (hit.rating == Rating::Miss) continue;
    const double rate = random.Range(0.95f, 1.05f) * (hit.rating == Rating::Critical ? kCriticalRate : 1);
    hit.relativeValue = std::max(1, static_cast<int32_t>(BaseDamage(module, user, target) * rate));
    dealt += target.AddHp(-hit.relativeValue);
    std::erase_if(target.ailments, [](const auto& ailment) { return ailment.Kind() == proto::StatusAilment::Sleep; });
  }
  if (const int32_t absorbed = user.AddHp(static_cast<int32_t>(static_cast<float>(dealt) * module.absorption_rate()))) {
    hits.push_back(HitOn(user, Operation::AbsorptionHp, absorbed));
  }
  return dealt > 0;
}

void Modify(uint32_t groupId, Fighter& target, Hits& hits) {
  for (const auto* row : master::AllWith<&pmaster::SkillModuleTargetParamGroup::id>(groupId)) {
    const StatModifier modifier{static_cast<uint8_t>(row->target_param()), row->target_magnification(),
                                row->effect_time()};
    std::erase_if(target.modifiers, [&](const auto& old) { return old.PropertyIndex() == modifier.PropertyIndex(); });
    target.modifiers.push_back(modifier);
    hits.push_back(HitOn(target, modifier.rate < 0 ? Operation::Debuff : Operation::Buff, modifier.targetParam));
  }
}

master::List<pmaster::StatusAilment> AilmentsOfGroup(uint32_t groupId) {
  master::List<pmaster::StatusAilment> rows;
  for (const auto* entry : master::AllWith<&pmaster::SkillModuleStatusAilmentGroup::id>(groupId)) {
    rows.push_back(&*master::FirstWith<&pmaster::StatusAilment::id>(entry->status_ailment_id()));
  }
  return rows;
}

void Inflict(const pmaster::SkillModule& module, Fighter& target, engine::Random& random, Hits& hits) {
  for (const auto* row : AilmentsOfGroup(module.grant_status_ailment_group_id())) {
    const auto kind = master::FirstWith<&pmaster::StatusAilmentGroup::id>(row->status_ailment_group_id());
    const FighterAilment ailment{row, kind->stop_act_flag() != 0, row->duration()};
    auto& hit = hits.emplace_back(HitOn(target, Operation::Ailment, ailment.Kind()));
    if (target.FindAilment(ailment.Kind()) || !Chance(random, module.base_succ_rate())) {
      hit.rating = Rating::Resistance;
      continue;
    }
    target.ailments.push_back(ailment);
  }
}

void Cure(uint32_t groupId, Fighter& target, Hits& hits) {
  for (const auto* row : AilmentsOfGroup(groupId)) {
    const auto kind = static_cast<int32_t>(row->status_ailment_group_id());
    if (std::erase_if(target.ailments, [kind](const auto& ailment) { return ailment.Kind() == kind; }) > 0) {
      hits.push_back(HitOn(target, Operation::Cure, kind));
    }
  }
}

}  // namespace

messages::HitEffect HitOn(const Fighter& target, Operation type, int32_t value) {
  return messages::HitEffect::CreateOther(target.look.id, target.look.index, type, value, 0);
}

void ApplyModule(const pmaster::SkillModule& module, Fighter& user, Fighter& target, engine::Random& random,
                 Hits& hits) {
  if (module.atk_type() != 0 && !Attack(module, user, target, random, hits)) return;
  if (!target.IsAlive()) return;
  if (module.recovery_type() != 0) {
    const auto amount = static_cast<int32_t>(user.Stat(Stat::Heal) * module.power_corr_value());
    target.AddHp(amount);
    hits.push_back(HitOn(target, Operation::HealHp, amount));
  }
  Cure(module.recovery_status_ailment_group_id(), target, hits);
  Modify(module.buff_debuff_target_param_group_id(), target, hits);
  Inflict(module, target, random, hits);
}

// Of poison and regeneration, param1 is the share of the maximum HP and param2 the seconds between ticks.
Hits AdvanceEffects(Fighter& fighter, float seconds) {
  Hits ticks;
  for (auto& ailment : fighter.ailments) {
    ailment.left -= seconds;
    ailment.sinceTick += seconds;
    const bool isPoison = ailment.Kind() == proto::StatusAilment::Poison;
    if (!isPoison && ailment.Kind() != proto::StatusAilment::HpRegeneration) continue;
    if (ailment.sinceTick < std::max(ailment.row->param2(), 1.f)) continue;
    ailment.sinceTick = 0;
    const auto amount = static_cast<int32_t>(static_cast<float>(fighter.MaxHp()) * ailment.row->param1());
    // Poison never kills.
    const int32_t counted = fighter.AddHp(isPoison ? -std::min(amount, fighter.hp - 1) : amount);
    if (counted > 0) ticks.push_back(HitOn(fighter, isPoison ? Operation::Poison : Operation::HpRegeneration, counted));
  }
  for (auto& modifier : fighter.modifiers) modifier.left -= seconds;
  std::erase_if(fighter.ailments, [](const auto& ailment) { return ailment.left <= 0; });
  std::erase_if(fighter.modifiers, [](const auto& modifier) { return modifier.left <= 0; });
  return ticks;
}

}  // namespace world
