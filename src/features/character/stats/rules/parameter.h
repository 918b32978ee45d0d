// The kinds of character stats, and how screens name, format and order them.

#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace proto {
enum TargetParam_Enum : int;
}

namespace character {

// The names form the localisation terms "Parameter/NAME".
enum class Parameter : uint32_t {
  None = 0,
  Hp = 1,
  Mp,
  PhyAtk,
  MagAtk,
  Heal,
  PhyDef,
  MagDef,
  Accuracy,
  Dodge,
  Critical,
  Agility,
  FireAtk = 12,
  WaterAtk,
  EarthAtk,
  WindAtk,
  ThunderAtk,
  LightAtk,
  DarknessAtk,
  FireResist = 19,
  WaterResist,
  EarthResist,
  WindResist,
  ThunderResist,
  LightResist,
  DarknessResist,
  PhyResist,
  MagResist,
  DeathResist = 28,
  StoneResist,
  SleepResist,
  PoisonResist,
  CurseResist,
  ConfusionResist,
  ParalysisResist,
  BlindResist,
  SealResist,
  StunResist,
  WeaknessResist,
  DragonAtk = 39,
  BeastAtk,
  DevilAtk,
  SaintAtk,
  HumanAtk,
  PvpAtk,
  SpecialEffectNormalMonster = 45,
  SpecialEffectEliteMonster,
  SpecialEffectBoosMonster,
  DragonResist = 48,
  BeastResist,
  DevilResist,
  SaintResist,
  HumanResist,
  PvpResist,
  NormalResist,
  EliteResist,
  BossResist,
  ExpUp = 57,
  DodoUp,
  CastTimeReduce,
  CoolTimeReduce,
  HpAbsorption,
  MpAbsorption,
  CriticalDmgUp,
  MpCostDown,
  FixedDmgUp,
  FixedDmgDown,
  CriticalResistance,
  AttrDmg,
  AttrTakenDmg,
  Hate,
  ArmorIgnore,
  MpNoCost,
  AnimaDropUp,
  ComboBonus,
  ComboTime,
  EventMonsterSpecialEffect,
  EventMonsterResist,
  EventPointRateBoost,
  EventPointQuantityBoost,
  PotionRateBoost,
  FrozenResist = 81,
  CriticalRateCorrection,
  DodgeRateCorrection,
  RiskDungeonPoint,
  BreakDamageCorrection,
  DotParalysis,
};
inline constexpr uint32_t kParameterCount = static_cast<uint32_t>(Parameter::DotParalysis) + 1;

// Base kinds (Hp to Agility) are scaled by rates and count for power; all others only add up.
constexpr bool IsBaseParameter(Parameter kind) { return kind <= Parameter::Agility; }
std::span<const Parameter> BaseParameters();

// The kind's number in master data; None for the few that master data can't name.
proto::TargetParam_Enum ToTargetParam(Parameter kind);
// The kinds that a master data target raises: several for groups such as AllStatus, none for an unknown one.
std::span<const Parameter> ToParameters(uint32_t targetParam);

bool IsDisplayAtIntegerNumber(Parameter kind);
inline bool IsDisplayAtPercentNumber(Parameter kind) { return !IsDisplayAtIntegerNumber(kind); }
// "12,345" for whole-number kinds, "5.25 %" for the others.
std::string FormatValue(Parameter kind, double value);
std::string Localize(Parameter kind);

// The lists of the stat screens, in display order.
struct DisplayParameter {
  // Result screens show a percentage that moved by less as unchanged.
  static constexpr double kMinValue = 0.0001;

  static std::span<const Parameter> Basics();
  static std::span<const Parameter> Others();
  static std::span<const Parameter> Specials();
};

}  // namespace character
