#include "features/character/stats/rules/equipment_parameter.h"

#include <algorithm>
#include <map>

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/character/stats/rules/equipment_curves.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "puser/equipment.pb.h"

namespace character {
namespace {

using master::MasterCache;

struct EquipmentRole {
  double effectRate = 1;
  bool onlyBaseKinds = false;
};

double AwakeningValue(const pmaster::EquipmentAwakening& awakening, Parameter kind) {
  switch (kind) {
    case Parameter::Hp:
      return awakening.hp();
    case Parameter::PhyAtk:
      return awakening.attack();
    case Parameter::Heal:
      return awakening.heal();
    case Parameter::PhyDef:
      return awakening.defence();
    case Parameter::Accuracy:
      return awakening.accuracy();
    case Parameter::Dodge:
      return awakening.dodge();
    case Parameter::Critical:
      return awakening.critical();
    case Parameter::Agility:
      return awakening.agility();
    default:
      return 0;
  }
}

const pmaster::EquipmentAwakening* FindAwakening(const pmaster::Equipment& equipment, uint32_t level) {
  if (equipment.equipment_awakening_id() == 0) return nullptr;
  return MasterCache::GetEquipmentAwakening(equipment.equipment_awakening_id(), level);
}

void AddPiece(const puser::Equipment& piece, EquipmentRole role, ParameterSet& result) {
  const auto* curves = EquipmentCurves::Find(piece.equipment_id(), piece.rarity());
  if (!curves) {
    engine::LogError(
        engine::Format("equipment master is not exists: {0} (rarity {1})", piece.equipment_id(), piece.rarity()));
    return;
  }
  const auto rank = MasterCache::GetEnhancementRank(curves->equipment->equipment_category(), piece.enhancement());
  const double growthRate = rank ? rank->growth_rate() : 0;
  const auto* awakening = FindAwakening(*curves->equipment, piece.awakening());

  for (const auto& [kind, curve] : curves->baseKinds) {
    const double awakened = awakening ? AwakeningValue(*awakening, kind) * role.effectRate : 0;
    result[kind] += curve.ValueAt(piece.level(), growthRate, role.effectRate) + awakened;
  }
  if (role.onlyBaseKinds) return;
  for (const auto& [kind, curve] : curves->otherKinds)
    result[kind] += curve.ValueAt(piece.level(), growthRate, role.effectRate);
}

ParameterSet SumPieces(EquipmentSpan equipments, const app::StoredContext& stored, EquipmentRole role) {
  ParameterSet result;
  for (const auto* piece : equipments) AddPiece(*piece, role, result);
  const auto liberation = ParameterFactory::CreateByEquipmentLiberation(equipments, stored);
  for (const auto& [kind, value] : liberation.Parameter())
    if (IsBaseParameter(kind) || !role.onlyBaseKinds) result[kind] += value * role.effectRate;
  return result;
}

// The n-th of consecutive kinds, counted from 1.
Parameter NthKind(uint32_t n, Parameter first, Parameter last) {
  const uint32_t count = static_cast<uint32_t>(last) - static_cast<uint32_t>(first) + 1;
  return n >= 1 && n <= count ? Parameter{static_cast<uint32_t>(first) + n - 1} : Parameter::None;
}

}  // namespace

ParameterSet EquipmentParameter::CalcMainBaseParameter(const puser::Equipment& equipment) {
  ParameterSet result;
  AddPiece(equipment, {}, result);
  return result;
}

ParameterSet EquipmentParameter::CalcMainBaseParameter(const pmaster::EquipmentAwakening& awakening) {
  ParameterSet result;
  for (const Parameter kind : BaseParameters()) result[kind] = AwakeningValue(awakening, kind);
  return result;
}

ParameterSet EquipmentParameter::CalcMainParameter(EquipmentSpan equipments, const app::StoredContext& stored) {
  return SumPieces(equipments, stored, {});
}

ParameterSet EquipmentParameter::CalcSubParameter(EquipmentSpan equipments, const app::StoredContext& stored) {
  if (equipments.empty()) return {};
  return SumPieces(equipments, stored, {.effectRate = SubEquipmentEffectRate(), .onlyBaseKinds = true});
}

uint32_t EquipmentParameter::CalcEnhancementBonusEffectRank(EquipmentSpan equipments) {
  const uint32_t minimum = master::EnhancementRankMaster::MinimumRank();
  const auto needed = master::MasterUtil::GetConstantValue<int32_t>("equipment_enhancement_bonus_n");
  std::vector<uint32_t> ranks;
  for (const auto* piece : equipments)
    if (piece->enhancement() >= minimum) ranks.push_back(piece->enhancement());
  if (needed <= 0 || std::ssize(ranks) < needed) return 0;
  std::ranges::sort(ranks, std::greater());
  return ranks[static_cast<size_t>(needed - 1)];
}

double EquipmentParameter::GetEnhancementBonusEffectRate(uint32_t rank) {
  if (rank < master::EnhancementRankMaster::MinimumRank()) return 0;
  const auto bonus = MasterCache::GetEnhancementBonus(rank);
  return bonus ? bonus->bonus_value() : 0;
}

ParameterSet EquipmentParameter::GetEnhancementBonus(uint32_t rank) {
  const double rate = GetEnhancementBonusEffectRate(rank);
  return {{Parameter::Hp, rate}, {Parameter::PhyAtk, rate}, {Parameter::Heal, rate}, {Parameter::PhyDef, rate}};
}

ParameterSet EquipmentParameter::CalcEnhancementBonus(EquipmentSpan equipments) {
  return GetEnhancementBonus(CalcEnhancementBonusEffectRank(equipments));
}

const pmaster::SpecialEffectRaceBonus& EquipmentParameter::GetSpecialEffectRaceBonus(EquipmentSpan equipments) {
  using Category = master::EquipmentGroupCategory;
  std::map<uint32_t, uint32_t> countByRace;
  std::pair<uint32_t, uint32_t> best;  // count and race, so a tie goes to the higher race
  for (const auto* piece : equipments) {
    const auto row = master::Find<pmaster::Equipment>(piece->equipment_id());
    if (!row ||
        !(IsEqual(Category::Weapon, row->equipment_category()) || IsEqual(Category::Armor, row->equipment_category())))
      continue;
    const uint32_t race = row->special_effect_race();
    best = std::max(best, {++countByRace[race], race});
  }
  const auto [count, race] = best;
  if (count != 0)
    if (const auto bonus = MasterCache::GetSpecialEffectRaceBonus(race, count)) return *bonus;
  return pmaster::SpecialEffectRaceBonus::default_instance();
}

Parameter EquipmentParameter::RaceConvertToPowerParameter(uint32_t specialEffectRace) {
  return NthKind(specialEffectRace, Parameter::DragonAtk, Parameter::PvpAtk);
}

Parameter EquipmentParameter::MonsterCategoryConvertToPowerParameter(uint32_t specialEffectMonsterCategory) {
  return NthKind(specialEffectMonsterCategory, Parameter::SpecialEffectNormalMonster,
                 Parameter::SpecialEffectBoosMonster);
}

puser::Equipment EquipmentParameter::Clone(const puser::Equipment& source) {
  auto copy = source;
  copy.clear_enhancement_correction_rate();
  copy.clear_awakening();
  copy.clear_stylish_correction_rate();
  return copy;
}

puser::Equipment EquipmentParameter::ReplaceEquipmentLevel(const puser::Equipment& source, uint32_t level) {
  auto copy = Clone(source);
  copy.set_level(level);
  return copy;
}

puser::Equipment EquipmentParameter::ReplaceEquipmentEnhancement(const puser::Equipment& source, uint32_t enhancement) {
  auto copy = Clone(source);
  copy.set_enhancement(enhancement);
  return copy;
}

}  // namespace character
