// Event codes, shared with the battle server. Codes from 200 on belong to the realtime service itself.

#pragma once

#include <cstdint>

namespace realtime {

enum class EvCode : uint8_t {
  BattleEnter = 1,
  BattleWaveStart = 2,
  BattleWaveEnd = 3,
  BattleExit = 4,
  BattleRetire = 5,
  BattleContinue = 6,
  BattleBackgrondStart = 7,

  ResumeEntry = 11,
  IntrudeEntry = 12,
  IntrudeRequest = 13,
  IntrudeAccept = 14,
  IntrudeJoin = 15,
  MidwayReady = 16,
  MidwayStart = 17,

  SkillInput = 21,
  SkillMoveEndInput = 22,
  SkillReturnEndInput = 23,
  PotionInput = 24,
  TargetInput = 25,
  AutoModeInput = 26,
  SpeedInput = 27,
  PotionSettingInput = 28,
  TimeControlInput = 29,
  SwitchInput = 30,

  SkillActivate = 31,
  SkillMove = 32,
  SkillInvoke = 33,
  SkillCool = 34,
  SkillSeal = 35,
  SkillCancel = 36,
  PotionInvoke = 37,
  ReturnPhase = 38,
  HitEffect = 39,
  DropReward = 40,
  PossessionRelease = 41,
  Switch = 42,
  PassiveInvoke = 43,

  CharacterPropertyChanged = 51,
  CharacterPropertyChangedArray = 52,
  CharacterPropertySync = 53,
  CharacterAccumPropertyChanged = 55,
  CharacterAccumPropertyChangedArray = 56,
  CharacterAccumPropertySync = 57,

  TreasureBattleStatusSync = 61,
  RaidBattleStatusSync = 62,
  RaidBattleRankingSync = 63,
  BattleFieldBattleStatusSync = 64,
  BreakRecoveryTimeSync = 65,
  Tutorial = 70,
  BattleProfile = 75,

  GvgEntry = 81,
  GvgIntrudeEntry = 82,
  GvgSettle = 83,
  SupportSkill = 84,

  RaidStats = 100,
  ChatMessage = 101,
  Kick = 150,
  AppError = 170,

  // Debugging and test traffic of the server.
  DebugBattleEnter = 185,
  DebugBattleBackgrondStart = 186,
  DebugGvgEntry = 187,
  Debugging = 190,
  DebugPing = 191,
  DebugTimeScale = 192,
  DebugSettingLoad = 193,
  DebugSettingChange = 194,
  DebugCharacter = 195,
  TestSampleClass = 197,
  TestSampleStruct = 198,
  TestSampleComposite = 199,

  CloseConnection = 203,
};

// Tells whether only the battle server may raise the event. From a player, it is an attempt to cheat.
bool IsServerEvent(EvCode code);

}  // namespace realtime
