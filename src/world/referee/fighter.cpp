#include "world/referee/fighter.h"

#include <algorithm>

#include "master/battle_property_indices.h"
#include "master/master_cache.h"
#include "master/queries/skill_types.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"

namespace world {
namespace {

using realtime::CharacterProperty;

uint8_t IndexOfProperty(CharacterProperty property) {
  return static_cast<uint8_t>(master::BattlePropertyIndices().ResolveDefaultIndex(property));
}

}  // namespace

FighterSkill FighterSkill::Create(uint32_t id, uint32_t level, uint32_t number) {
  const auto& row = *master::MasterCache::GetActiveSkill(id);
  FighterSkill skill{.row = &row, .level = level, .number = number, .coolLeft = row.initial_max_cool_time()};
  for (const auto* module : master::MasterCache::GetSkillModules(id)) {
    skill.isOffensive |= static_cast<master::EffectTarget>(module->effect_target()) == master::EffectTarget::Enemy;
    skill.heals |= module->recovery_type() != 0;
  }
  skill.isMelee =
      skill.isOffensive && master::MasterCache::GetActiveSkillGroup(row.active_skill_group_id())->range() == 0;
  return skill;
}

int32_t FighterSkill::Id() const { return static_cast<int32_t>(row->id()); }

uint8_t StatModifier::PropertyIndex() const {
  const auto& indices = master::BattlePropertyIndices();
  return static_cast<uint8_t>(rate < 0 ? indices.ResolveDebuffIndex(targetParam)
                                       : indices.ResolveBuffIndex(targetParam));
}

uint8_t FighterAilment::Kind() const { return static_cast<uint8_t>(row->status_ailment_group_id()); }

uint8_t FighterAilment::PropertyIndex() const {
  return static_cast<uint8_t>(master::BattlePropertyIndices().ResolveAilmentIndex(Kind()));
}

bool Fighter::IsStopped() const { return std::ranges::any_of(ailments, &FighterAilment::stopsActions); }

double Fighter::Stat(character::Parameter kind) const {
  const auto targetParam = static_cast<uint32_t>(kind) + 1;  // holds for the base stats, Hp to Agility
  double rate = 1;
  for (const auto& modifier : modifiers) rate += modifier.targetParam == targetParam ? modifier.rate : 0;
  return stats.Get(kind) * std::max(rate, 0.1);
}

FighterSkill* Fighter::FindSkill(int32_t id) {
  const auto found = std::ranges::find(skills, id, &FighterSkill::Id);
  return found == skills.end() ? nullptr : &*found;
}

const FighterAilment* Fighter::FindAilment(uint8_t kind) const {
  const auto found = std::ranges::find(ailments, kind, &FighterAilment::Kind);
  return found == ailments.end() ? nullptr : &*found;
}

int32_t Fighter::AddHp(int32_t amount) {
  const int32_t before = std::exchange(hp, std::clamp(hp + amount, isSpared && IsAlive() ? 1 : 0, MaxHp()));
  if (!IsAlive()) {
    modifiers.clear();
    ailments.clear();
  }
  return std::abs(hp - before);
}

realtime::ByteChanges Fighter::Properties() const {
  realtime::ByteChanges map{{IndexOfProperty(CharacterProperty::Id), look.id},
                            {IndexOfProperty(CharacterProperty::Index), look.index},
                            {IndexOfProperty(CharacterProperty::CurrentHp), hp},
                            {IndexOfProperty(CharacterProperty::Inactivity), IsStopped() ? 1 : 0}};
  for (const auto& modifier : modifiers) map[modifier.PropertyIndex()] = 1;
  for (const auto& ailment : ailments) map[ailment.PropertyIndex()] = 1;
  return map;
}

realtime::ByteChanges Fighter::TakeChanges() {
  const auto before = std::exchange(reported, Properties());
  realtime::ByteChanges changes;
  for (const auto& entry : before) {
    if (!reported.contains(entry.first)) changes[entry.first] = 0;
  }
  for (const auto& [index, value] : reported) {
    if (!before.contains(index) || before.at(index) != value) changes[index] = value;
  }
  if (changes.empty()) return changes;
  changes[IndexOfProperty(CharacterProperty::Id)] = look.id;
  changes[IndexOfProperty(CharacterProperty::Index)] = look.index;
  return changes;
}

bool FightingDeck::IsAlive() const { return std::ranges::any_of(fighters, &Fighter::IsAlive); }

std::optional<size_t> FightingDeck::FindLine(uint8_t index) const {
  for (size_t line = 0; line < fighters.size(); ++line) {
    if (fighters[line].look.index == index) return line;
  }
  return std::nullopt;
}

messages::DeckResponse FightingDeck::ToResponse() const {
  messages::DeckResponse deck{.actorNr = actorNr,
                              .id = id,
                              .activeIndex = Front().look.index,
                              .potions = potions,
                              .hpPotionSetting = potionSetting,
                              .jobId = Front().look.jobId,
                              .maxLevel = static_cast<uint16_t>(Front().look.level)};
  for (const auto& fighter : fighters) {
    auto& character = deck.characters.emplace_back(fighter.look);
    character.currentHp = fighter.hp;
    character.normalActiveSkillId = fighter.skills.front().row->id();
    for (const auto& skill : fighter.skills) {
      if (skill.IsNormalAttack()) continue;
      // The client counts slots from 0.
      character.activeSkills.push_back(
          {skill.row->id(), skill.level, skill.number - 1, skill.row->max_cool_time(), skill.coolLeft});
    }
  }
  return deck;
}

}  // namespace world
