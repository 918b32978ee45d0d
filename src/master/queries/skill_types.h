// Enumerations that skill rows store as plain numbers. Texts use the enumerators' names as terms.

#pragma once

#include <cstdint>

namespace master {

enum class EffectTarget : uint32_t { None, Self, Ally, Enemy, EnemyCrystal, AllyExceptSelf, AllyDeckAll, EnemyDeckAll };
enum class EffectRange : uint32_t { None, Single, All, Random, Deck, AllEach1 };

enum class PassiveSkillType : uint32_t {
  None,
  Character,
  Party,
  Stage,
  Wave,
  ConditionalParamter,
  ConditionalBuffDebuff,
  Switch,
};

enum class PassiveSkillConditionType : uint8_t {
  None,
  HPRateLess,
  HPRateMore,
  DeathCount,
  Defeat,
  BuffAny,
  DebuffAny,
  BuffSpec,
  DebuffSpec,
  AilmentGood,
  AilmentBad,
  AilmentSpec,
  AttackBuffedAny,
  AttackDebuffedAny,
  AttackBuffedSpec,
  AttackDebuffedSpec,
  AttackAilmentedGood,
  AttackAilmentedBad,
  AttackAilmentedSpec,
  Record,
  HPDamageRate,
  Break,
  AttackNonBreak,
  AttackBreak,
};

// The kind of event that a `Record` condition counts; stored in its `sub_type`.
enum class PassiveSkillRecordType : uint8_t {
  None,
  ConsecutiveHit,
  GiveCritical,
  UseSkill,
  Hate,
  TakeCritical,
  Avoidance,
  StatusFxAlly,
  StatusFxEnemy,
  Recovery,
  Cure,
  Revive,
  TakeDamage,
  Hit,
};

}  // namespace master
