/*
 * Turns passive skills into modifiers of single stats and sums them in a ledger. The repository
 * translates the master's skills once, when it is built; a BattleEfficiency then collects
 * modifiers by target key and computes nothing until a snapshot is made. SnapshotOfPassiveSkills
 * runs the whole path for a list of ids.
 */
#include "features/character/stats/rules/efficiency/battle_efficiency.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/master_repository.h"
#include "master/queries/skills.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/enumeration.h"

namespace character {

const BattleEfficiencyModifierRepositoryByMaster& BattleEfficiencyModifierRepositoryByMaster::Instance() {
  return master::MasterRepository::Derived<BattleEfficiencyModifierRepositoryByMaster>();
}

BattleEfficiencyModifierRepositoryByMaster::BattleEfficiencyModifierRepositoryByMaster(const master::MasterData& data) {
  // The definitions come from the data passed in rather than from Instance(), so modifiers and
  // definitions belong to the same master data.
  const auto& definitions = data.Derived<BattleEfficiencyItemDefinitionRepositoryByMaster>();
  for (const auto* skill : data.Get<pmaster::PassiveSkill>()) {
    const auto* target = definitions.Find(skill->target_param());
    if (!target) continue;
    const engine::Decimal value(skill->op_value());
    switch (schema::Known<master::PassiveSkillOpType>(skill->op_type())) {
      case master::PassiveSkillOpType::Addition:
        // The part that isn't set stays 0, so Modify can use one formula for both kinds of
        // operation.
        modifiers[skill->id()] = {.targetKey = target->key, .add = value};
        break;
      case master::PassiveSkillOpType::Multiplication:
        modifiers[skill->id()] = {.targetKey = target->key, .multiplier = value};
        break;
      default:
        engine::LogWarning(engine::Format("Unexpected op_type: {0}. (id: {1})", skill->op_type(), skill->id()));
    }
  }
}

const BattleEfficiencyModifier* BattleEfficiencyModifierRepositoryByMaster::Find(uint32_t passiveSkillId) const {
  const auto found = modifiers.find(passiveSkillId);
  // The pointer leads into the map, which doesn't change after construction, so it holds as long
  // as the repository.
  return found == modifiers.end() ? nullptr : &found->second;
}

void BattleEfficiency::SetValue(uint16_t key, engine::Decimal value) {
  // Checked before the map is touched, since items[key] would create an entry. A second call for a
  // key replaces the basic value and keeps its modifiers.
  if (!definitions.Find(key)) throw engine::ArgumentOutOfRange("key");
  items[key].basicValue = value;
}

void BattleEfficiency::AddModifier(const BattleEfficiencyModifier& modifier) {
  if (modifier.targetKey == proto::TargetParam::AllStatus) {
    // The loop relies on the base stats having consecutive numbers from Hp to Agility.
    for (uint16_t key = proto::TargetParam::Hp; key <= proto::TargetParam::Agility; ++key)
      items[key].modifiers.push_back(modifier);
  } else if (definitions.Find(modifier.targetKey)) {
    items[modifier.targetKey].modifiers.push_back(modifier);
  }
}

BattleEfficiencyModificationSnapshot BattleEfficiency::MakeModificationSnapshot() const {
  std::vector<BattleEfficiencyItemDifference> entries;
  // The map is ordered, so entries come out by ascending key, whatever order the modifiers were
  // added in.
  for (const auto& [key, item] : items) {
    auto total = item.basicValue;
    // Each modifier acts on the basic value, not on the running total. A basic value of 1000 with
    // +50, 0.1 and 0.2 gives 1000 + 50 + 100 + 200 = 1350.
    for (const auto& modifier : item.modifiers) total += modifier.Modify(item.basicValue);
    entries.push_back({definitions.Find(key), item.basicValue, total});
  }
  return BattleEfficiencyModificationSnapshot(std::move(entries));
}

BattleEfficiencyModificationSnapshot SnapshotOfPassiveSkills(std::span<const uint32_t> passiveSkillIds) {
  BattleEfficiency ledger;
  // An id that occurs twice counts twice. No basic value is set here, so multipliers have just the
  // default one to act on.
  for (const uint32_t id : passiveSkillIds)
    if (const auto* modifier = BattleEfficiencyModifierRepositoryByMaster::Instance().Find(id))
      ledger.AddModifier(*modifier);
  return ledger.MakeModificationSnapshot();
}

}  // namespace character
