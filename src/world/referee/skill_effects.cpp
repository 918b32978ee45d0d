#include "world/referee/skill_effects.h"

#include <algorithm>

#include "engine/random/random.h"
#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "world/referee/attack.h"

namespace world {
namespace {

using Ailment = proto::StatusAilment;
using Operation = messages::OperationType;
using Record = Deeds::Record;
using Stat = character::Parameter;

constexpr float kSecondsAfterBlow = 0.5f;  // keeps the label from covering the damage

constexpr std::pair<AilmentKind, Stat> kResistances[] = {
    {Ailment::Stone, Stat::StoneResist},         {Ailment::Sleep, Stat::SleepResist},
    {Ailment::Poison, Stat::PoisonResist},       {Ailment::Curse, Stat::CurseResist},
    {Ailment::Confusion, Stat::ConfusionResist}, {Ailment::Paralysis, Stat::ParalysisResist},
    {Ailment::Blind, Stat::BlindResist},         {Ailment::Seal, Stat::SealResist},
    {Ailment::Stun, Stat::StunResist},           {Ailment::Weakness, Stat::WeaknessResist},
    {Ailment::Frozen, Stat::FrozenResist},       {Ailment::Fate, Stat::DeathResist},
    {Ailment::DotParalysis, Stat::DotParalysis}};

double ResistanceTo(AilmentKind kind, const Fighter& target) {
  const auto* found = std::ranges::find(kResistances, kind, &std::pair<AilmentKind, Stat>::first);
  return found == std::end(kResistances) ? 0 : target.stats.Get(found->second);
}

master::List<pmaster::StatusAilment> AilmentsOfGroup(uint32_t groupId) {
  master::List<pmaster::StatusAilment> rows;
  for (const auto* entry : master::AllWith<&pmaster::SkillModuleStatusAilmentGroup::id>(groupId)) {
    rows.push_back(&*master::FirstWith<&pmaster::StatusAilment::id>(entry->status_ailment_id()));
  }
  return rows;
}

void Add(const pmaster::StatusAilment& row, Fighter& target, Hits& hits) {
  FighterAilment ailment(row);
  if (ailment.Kind() == Ailment::Revive) return;
  if (ailment.Kind() == Ailment::Barrier) ailment.pool = static_cast<float>(target.MaxHp()) * row.param1();
  RemoveAilment(target.ailments, ailment.Kind());
  target.ailments.push_back(ailment);
  hits.push_back(HitOn(target, Operation::Ailment, ailment.Kind()));
}

void TryToInflict(const pmaster::SkillModule& module, Fighter& target, engine::Random& random, Hits& hits) {
  for (const auto* row : AilmentsOfGroup(module.grant_status_ailment_group_id())) {
    const auto kind = static_cast<AilmentKind>(row->status_ailment_group_id());
    if (!target.Has(kind) && Chance(random, module.base_succ_rate() * (1 - ResistanceTo(kind, target)))) {
      Add(*row, target, hits);
    } else {
      auto& hit = hits.emplace_back(HitOn(target, Operation::Ailment, kind));
      hit.rating = messages::HitRating::Resistance;
      hit.interval = kSecondsAfterBlow;
    }
  }
}

void Heal(const pmaster::SkillModule& module, Fighter& user, Fighter& target, Hits& hits) {
  if (module.recovery_type() == 0) return;
  const auto amount = static_cast<int32_t>(user.Stat(Stat::Heal) * module.power_corr_value());
  target.AddHp(amount);
  hits.push_back(HitOn(target, Operation::HealHp, amount));
  user.deeds.Note(Record::Recovery);
}

// Values of special_skill_type. Those after BeforeSpirits call a spirit of that kind.
enum SpecialSkill : uint32_t { Vanish = 1, ChangeForm = 2, BeforeSpirits = 5, LastSpirit = 8 };

void ApplySpecial(const pmaster::SkillModule& module, Fighter& target, engine::Random& random, Hits& hits) {
  const uint32_t type = module.special_skill_type(), value = module.special_skill_value();
  if (type == Vanish && Chance(random, module.base_succ_rate())) {
    target.hasVanished = true;
    target.AddHp(-target.hp);
    hits.push_back(HitOn(target, Operation::Disappear, 0));
  } else if (type == ChangeForm) {
    target.form = static_cast<int32_t>(value);
    hits.push_back(HitOn(target, Operation::FormChange, target.form));
  } else if (type > BeforeSpirits && type <= LastSpirit && target.spirits.size() < messages::PossessionSlotNum) {
    const auto spirit = static_cast<messages::PossessionType>(type - BeforeSpirits);
    hits.emplace_back(HitOn(target, Operation::Possession, static_cast<int32_t>(spirit))).special =
        static_cast<int32_t>(target.spirits.size());
    target.spirits.push_back({spirit, value});
  }
}

void Cure(uint32_t groupId, Fighter& target, Hits& hits) {
  for (const auto* row : AilmentsOfGroup(groupId)) {
    const auto kind = static_cast<AilmentKind>(row->status_ailment_group_id());
    if (RemoveAilment(target.ailments, kind)) hits.push_back(HitOn(target, Operation::Cure, kind));
  }
}

// Takes away buffs, or debuffs, of the group's stats.
void Dispel(uint32_t paramGroupId, Fighter& target, Hits& hits) {
  for (const auto* row : master::AllWith<&pmaster::SkillModuleTargetParamGroup::id>(paramGroupId)) {
    const bool isBuff = row->target_magnification() > 0;
    const auto isMeant = [row, isBuff](const StatModifier& modifier) {
      return modifier.targetParam == row->target_param() && (modifier.rate > 0) == isBuff;
    };
    if (std::erase_if(target.modifiers, isMeant) > 0)
      hits.push_back(HitOn(target, isBuff ? Operation::BuffRelease : Operation::BuffDebuffCure, row->target_param()));
  }
}

}  // namespace

messages::HitEffect HitOn(const Fighter& target, messages::OperationType type, int32_t value) {
  return messages::HitEffect::CreateOther(target.look.id, target.look.index, type, value, 0);
}

bool Chance(engine::Random& random, double probability) { return random.Range(0.f, 1.f) <= probability; }

void ApplyModule(const pmaster::SkillModule& module, Fighter& user, FightingDeck& target, engine::Random& random,
                 Hits& hits) {
  auto& front = target.Front();
  if (module.atk_type() != 0 && !Attack(module, user, front, random, hits)) return;
  ReviveFallen(module.grant_status_ailment_group_id(), target, random, hits);
  if (!front.IsAlive()) return;
  Heal(module, user, front, hits);
  Cure(module.recovery_status_ailment_group_id(), front, hits);
  Dispel(module.recovery_buff_debuff_target_param_group_id(), front, hits);
  Modify(module.buff_debuff_target_param_group_id(), front, hits);
  TryToInflict(module, front, random, hits);
  ApplySpecial(module, front, random, hits);
}

void Modify(uint32_t paramGroupId, Fighter& target, Hits& hits) {
  for (const auto* row : master::AllWith<&pmaster::SkillModuleTargetParamGroup::id>(paramGroupId)) {
    StatModifier modifier{static_cast<uint8_t>(row->target_param()), row->target_magnification(), row->effect_time(), 1,
                          static_cast<int16_t>(row->accumulation_count())};
    const auto old = std::ranges::find_if(target.modifiers, [&](const auto& each) { return each.IsLike(modifier); });
    if (old != target.modifiers.end()) {
      modifier.stacks = std::min<int16_t>(old->stacks + 1, std::max<int16_t>(modifier.maxStacks, 1));
      target.modifiers.erase(old);
    }
    target.modifiers.push_back(modifier);
    hits.push_back(HitOn(target, modifier.rate < 0 ? Operation::Debuff : Operation::Buff, modifier.targetParam));
  }
}

void Inflict(uint32_t ailmentGroupId, Fighter& target, Hits& hits) {
  for (const auto* row : AilmentsOfGroup(ailmentGroupId)) Add(*row, target, hits);
}

bool HasNobodyToRevive(uint32_t ailmentGroupId, const FightingDeck& deck) {
  const auto rows = AilmentsOfGroup(ailmentGroupId);
  const auto revives = [](const auto* row) { return row->status_ailment_group_id() == Ailment::Revive; };
  return !rows.empty() && std::ranges::all_of(rows, revives) && std::ranges::all_of(deck.fighters, &Fighter::IsAlive);
}

void ReviveFallen(uint32_t ailmentGroupId, FightingDeck& deck, engine::Random& random, Hits& hits) {
  for (const auto* row : AilmentsOfGroup(ailmentGroupId)) {
    const auto fallen = std::ranges::find_if_not(deck.fighters, &Fighter::IsAlive);
    if (row->status_ailment_group_id() != Ailment::Revive || fallen == deck.fighters.end()) continue;
    if (row->param2() < 1 && !Chance(random, row->param2())) continue;
    const auto hp = static_cast<int32_t>(static_cast<float>(fallen->MaxHp()) * row->param1());
    hits.push_back(HitOn(*fallen, Operation::Revive, fallen->AddHp(hp)));
  }
}

}  // namespace world
