// Enumerations in battle messages and events, shared with the battle server.

#pragma once

#include <cstdint>

namespace realtime::messages {

// No member is 0, so a value-initialized code matches none of them.
enum class MultiplayErrorCode : uint8_t {
  BattleAlreadyClosed = 1,
  BattleForceRetire = 2,
  RaidClosed = 100,
  System = 255
};

enum class AutoMode : uint8_t { Manual = 0, SemiAuto = 1, FullAutoSwitchOff = 2, FullAutoSwitchOn = 3 };

enum class HighSpeed : uint8_t { Normal = 0, Middle = 1, High = 2 };

// Zero is Succeeded, so a SkillInputResponse that was never filled in reads as a success.
enum class SkillInputResult : uint8_t {
  Succeeded = 0,
  Reserved = 1,
  Canceled = 2,
  Failed = 3,
  MpShortage = 4,
  NotExistTarget = 5,
};

// The two helpers below split these four ratings between them. For a value outside the list, such
// as 4, both return false, so a rating that is not a success need not be a failure.
enum class HitRating : uint8_t { Miss = 0, Resistance = 1, Normal = 2, Critical = 3 };
constexpr bool IsSuccess(HitRating rating) { return rating == HitRating::Normal || rating == HitRating::Critical; }
constexpr bool IsFailure(HitRating rating) { return rating == HitRating::Miss || rating == HitRating::Resistance; }

// Decides how PotionSettingInput::value is read: as a PotionSettingAutoValue for the Auto types,
// as a number for the Rank types. Type 2 with value 1 thus switches MpAuto on.
enum class PotionSettingType : uint8_t { HpAuto = 0, HpRank = 1, MpAuto = 2, MpRank = 3 };
enum class PotionSettingAutoValue : uint8_t { Off = 0, On = 1 };

enum class TutorialType : uint8_t { FreePlay = 0, ComboTimeInfinite = 1, ForceHit = 2, UseSkill = 3, Compensation = 4 };

enum class BattleResultType : uint8_t { Lose = 0, Win = 1, WinBossHpRate = 2 };

// Starts at 1, so the 0 in a default GvgEntryRequest names no battle type.
enum class GvgBattleType : uint8_t { PvP = 1, PvE = 2, PvM_Neutral = 3, PvM_Defense = 4 };

enum class PossessionType : uint8_t { None = 0, PossessionA = 1, PossessionB = 2, PossessionC = 3 };
constexpr uint8_t PossessionSlotNum = 3;

// The kind of change that an effect causes.
enum class OperationType : uint8_t {
  None = 0,
  DamageHp = 1,
  DamageMp = 2,
  HealHp = 3,
  HealMp = 4,
  AbsorptionHp = 5,
  AbsorptionMp = 6,
  SelfHarm = 7,
  Buff = 8,
  Debuff = 9,
  BuffDebuffCure = 10,
  Ailment = 11,
  Cure = 12,
  Guard = 13,
  Fate = 14,
  Poison = 15,
  Prostration = 16,
  Confusion = 17,
  Paralysis = 18,
  Frozen = 19,
  DotParalysis = 20,
  HpRegeneration = 21,
  MpRegeneration = 22,
  Revive = 23,
  Counter = 24,
  Counterattack = 25,
  BuffRelease = 26,
  FormChange = 27,
  Disappear = 28,
  Possession = 29,
  // This and the next two share their names with the currency totals in TreasureBattleStatus.
  BossDodo = 30,
  EnemyDodo = 31,
  CriticalDodo = 32,
  DamageBreakGauge = 33,
  HealBreakGauge = 34,
};

}  // namespace realtime::messages
