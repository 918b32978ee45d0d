#include "world/referee/fighter.h"

#include <algorithm>

#include "master/battle_property_indices.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/skill_types.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "realtime/events/data_packers.h"

namespace world {
namespace {

using realtime::CharacterProperty;

uint8_t IndexOfProperty(CharacterProperty property) {
  return static_cast<uint8_t>(master::BattlePropertyIndices().ResolveDefaultIndex(property));
}

// The changed properties, with 0 for removed ones; empty if there are none. The first two entries name the character.
template <class Map>
Map ChangesSince(const Map& before, const Map& now) {
  Map changes;
  for (const auto& entry : before) {
    if (!now.contains(entry.first)) changes[entry.first] = 0;
  }
  for (const auto& [index, value] : now) {
    if (index > 1 && (!before.contains(index) || before.at(index) != value)) changes[index] = value;
  }
  if (changes.empty()) return changes;
  for (const typename Map::key_type index : {0, 1}) changes[index] = now.at(index);
  return changes;
}

}  // namespace

FighterSkill FighterSkill::Create(uint32_t id, uint32_t level, uint32_t number) {
  const auto& row = *master::Find<pmaster::ActiveSkill>(id);
  FighterSkill skill{.row = &row, .level = level, .number = number, .coolLeft = row.initial_max_cool_time()};
  for (const auto* module : master::MasterCache::GetSkillModules(id)) {
    const bool isAgainstEnemies =
        static_cast<master::EffectTarget>(module->effect_target()) == master::EffectTarget::Enemy;
    skill.isOffensive |= isAgainstEnemies;
    skill.isAimed |=
        isAgainstEnemies && static_cast<master::EffectRange>(module->effect_range()) == master::EffectRange::Single;
    skill.heals |= module->recovery_type() != 0;
  }
  skill.isMelee =
      skill.isOffensive && master::Find<pmaster::ActiveSkillGroup>(row.active_skill_group_id())->range() == 0;
  return skill;
}

int32_t FighterSkill::Id() const { return static_cast<int32_t>(row->id()); }

bool StatModifier::IsLike(const StatModifier& other) const {
  return (maxStacks > 0) == (other.maxStacks > 0) && PropertyIndex() == other.PropertyIndex();
}

int StatModifier::PropertyIndex() const {
  const bool isDebuff = rate < 0;
  if (maxStacks == 0) {
    const auto& indices = master::BattlePropertyIndices();
    return isDebuff ? indices.ResolveDebuffIndex(targetParam) : indices.ResolveBuffIndex(targetParam);
  }
  const auto& indices = master::BattleAccumPropertyIndices();
  const int16_t kind = realtime::AccumBuffDebuffPacker::Pack(targetParam, 1);
  return isDebuff ? indices.ResolveAccumDebuffIndex(kind) : indices.ResolveAccumBuffIndex(kind);
}

bool Fighter::IsStopped() const { return std::ranges::any_of(ailments, &FighterAilment::stopsActions); }

double Fighter::Stat(character::Parameter kind) const {
  const auto targetParam = static_cast<uint32_t>(kind) + 1;  // true for the base stats, Hp to Agility
  double rate = 1;
  for (const auto& modifier : modifiers) {
    if (modifier.targetParam == targetParam) rate += modifier.rate * modifier.stacks;
  }
  for (const auto& passive : passives) rate += passive.StatRate(*this, targetParam);
  rate += combo.StatRate(targetParam);
  if (const auto* weakness = FindAilment(ailments, proto::StatusAilment::Weakness)) rate -= weakness->row->param1();
  return stats.Get(kind) * std::max(rate, 0.1);
}

FighterSkill* Fighter::FindSkill(int32_t id) {
  const auto found = std::ranges::find(skills, id, &FighterSkill::Id);
  return found == skills.end() ? nullptr : &*found;
}

bool Fighter::CanUse(const FighterSkill& skill) const {
  if (!skill.IsNormalAttack() && Has(proto::StatusAilment::Seal)) return false;
  return skill.coolLeft <= 0;
}

// The client counts slots from 0.
std::vector<uint32_t> Fighter::SealedSlots() const {
  std::vector<uint32_t> slots;
  if (!Has(proto::StatusAilment::Seal)) return slots;
  for (const auto& skill : skills)
    if (!skill.IsNormalAttack()) slots.push_back(skill.number - 1);
  return slots;
}

int32_t Fighter::AddHp(int32_t amount) {
  constexpr int32_t kSparedShare = 8;  // of the remaining HP
  const int32_t least = isSpared && IsAlive() ? std::max(hp - hp / kSparedShare, 1) : 0;
  const int32_t before = std::exchange(hp, std::clamp(hp + amount, least, MaxHp()));
  if (!IsAlive()) {
    modifiers.clear();
    ailments.clear();
    spirits.clear();
    combo.End();
  }
  return std::abs(hp - before);
}

realtime::ByteChanges Fighter::Properties() const {
  realtime::ByteChanges map{{IndexOfProperty(CharacterProperty::Id), look.id},
                            {IndexOfProperty(CharacterProperty::Index), look.index},
                            {IndexOfProperty(CharacterProperty::CurrentHp), hp},
                            {IndexOfProperty(CharacterProperty::MaxHp), MaxHp()},
                            {IndexOfProperty(CharacterProperty::Form), form},
                            {IndexOfProperty(CharacterProperty::ComboCount), combo.Count()},
                            {IndexOfProperty(CharacterProperty::ComboLevel), combo.Level()},
                            {IndexOfProperty(CharacterProperty::Inactivity), IsStopped() ? 1 : 0},
                            {IndexOfProperty(CharacterProperty::HateTarget), hateTarget},
                            {IndexOfProperty(CharacterProperty::CurrentBp), breakGauge.Points()}};
  for (const auto& modifier : modifiers)
    if (modifier.maxStacks == 0) map[static_cast<uint8_t>(modifier.PropertyIndex())] = 1;
  for (const auto& ailment : ailments) map[ailment.PropertyIndex()] = 1;
  for (size_t slot = 0; slot < spirits.size(); ++slot) {
    const int index = master::BattlePropertyIndices().ResolvePossessionIndex(static_cast<uint8_t>(slot));
    map[static_cast<uint8_t>(index)] = static_cast<int32_t>(spirits[slot].type);
  }
  return map;
}

realtime::ShortChanges Fighter::StackProperties() const {
  using enum realtime::CharacterAccumProperty;
  const auto& indices = master::BattleAccumPropertyIndices();
  realtime::ShortChanges map{{static_cast<int16_t>(indices.ResolveDefaultIndex(Id)), look.id},
                             {static_cast<int16_t>(indices.ResolveDefaultIndex(Index)), look.index}};
  for (const auto& modifier : modifiers)
    if (modifier.maxStacks > 0) map[static_cast<int16_t>(modifier.PropertyIndex())] = modifier.stacks;
  return map;
}

realtime::ByteChanges Fighter::TakeChanges() { return ChangesSince(std::exchange(reported, Properties()), reported); }

realtime::ShortChanges Fighter::TakeStackChanges() {
  return ChangesSince(std::exchange(reportedStacks, StackProperties()), reportedStacks);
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
    character.breakInfo = fighter.breakGauge.ToInfo();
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
