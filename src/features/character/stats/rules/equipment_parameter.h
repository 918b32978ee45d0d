// The stats that equipment contributes, by the piece and by the set.

#pragma once

#include <span>

#include "app/stored_data/stored_context.h"
#include "features/character/stats/rules/parameter_set.h"

namespace pmaster {
class EquipmentAwakening;
class SpecialEffectRaceBonus;
}  // namespace pmaster
namespace puser {
class Equipment;
}

namespace character {

// Never holds null.
using EquipmentSpan = std::span<const puser::Equipment* const>;

// A piece whose master rows are missing is logged and contributes nothing.
struct EquipmentParameter {
  // One piece by rarity, level, enhancement and awakening, without its liberation.
  static ParameterSet CalcMainBaseParameter(const puser::Equipment& equipment);
  // Returns the stats that one awakening level adds.
  static ParameterSet CalcMainBaseParameter(const pmaster::EquipmentAwakening& awakening);

  // The sum of a set with the bonus of what the player has liberated. Sub equipment gives only base kinds, and only a
  // share of them.
  static ParameterSet CalcMainParameter(EquipmentSpan equipments, const app::StoredContext& stored);
  static ParameterSet CalcSubParameter(EquipmentSpan equipments, const app::StoredContext& stored);

  // The lowest enhancement among the best-enhanced pieces; 0 when too few reach the minimum.
  static uint32_t CalcEnhancementBonusEffectRank(EquipmentSpan equipments);
  static double GetEnhancementBonusEffectRate(uint32_t rank);
  // The same rate for each parameter that the rank raises.
  static ParameterSet GetEnhancementBonus(uint32_t rank);
  static ParameterSet CalcEnhancementBonus(EquipmentSpan equipments);

  // The bonus of the race that most weapons and armours share; an empty record without one.
  static const pmaster::SpecialEffectRaceBonus& GetSpecialEffectRaceBonus(EquipmentSpan equipments);

  // None for an unknown race or category.
  static Parameter RaceConvertToPowerParameter(uint32_t specialEffectRace);
  static Parameter MonsterCategoryConvertToPowerParameter(uint32_t specialEffectMonsterCategory);

  // Copies for previews, without awakening: compared with the original, they also lack its awakening stats.
  static puser::Equipment Clone(const puser::Equipment& source);
  static puser::Equipment ReplaceEquipmentLevel(const puser::Equipment& source, uint32_t level);
  static puser::Equipment ReplaceEquipmentEnhancement(const puser::Equipment& source, uint32_t enhancement);
};

}  // namespace character
