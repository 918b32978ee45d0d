// Visual settings and timing of battles: data/resources/Battle/BattleSettings.json. Times are in seconds. An effect id
// has a trigger and a stop trigger, which select the effect's beginning and ending.

#pragma once

#include <glm/vec3.hpp>

#include "app/settings/graphics_tiers.h"
#include "app/singleton.h"
#include "figures/presets/character_effect_preset.h"

namespace figures {

struct BattleSettings {
  static const BattleSettings& Settings();

  struct EffectRequest {
    int id = 0, trigger = 0;
    DATA_FIELDS(id, trigger)
  };

  // The screen shakes when the player's character takes a critical hit, or loses more than this share of its HP.
  float cameraShakeStrength = 3, cameraShakeHPPercent = 0.05f, cameraShakeDuration = 0.3f;

  // The flash of a character that is hit.
  engine::Color flashColor = engine::kWhite;
  float flashDuration = 0.2f;
  float damageShakeDuration = 1;
  glm::vec3 damageShakeStrength{1};
  int damageShakeVibrato = 10;

  float shadowStrength = 0.5f;
  float slowTime = 2, slowFactor = 0.3f;  // slow motion after a death

  float winnerFadeInDuration = 0.3f, winnerFadeOutDuration = 0.1f;
  float battleStartFadeOutDuration = 0.1f, demoStartFadeOutDuration = 0.1f;
  float playerEntryWaitTime = 2.5f;

  float enemyEntryDelay = 0.1f;
  std::string enemyEntryEffectId;
  int enemyEntryTrigger = 0;
  engine::Gradient enemyEntryFlash;
  engine::Curve enemyEntryFade;
  float enemyEntryDuration = 0;

  // Played when another player joins a running battle.
  std::string intrudeEntryEffectId;
  int intrudeEntryTrigger = 0;

  glm::vec2 subStatusScreenRangeRatio{1};  // share of the screen within which small status views stay

  std::string reviveEffectId;
  int reviveTrigger = 0, reviveStopTrigger = 0;
  std::string cotImmediateShortenEffectId;  // for a cool time that is shortened
  int cotImmediateShortenTrigger = 0, cotImmediateShortenStopTrigger = 0;
  std::string dodoEffectId;  // for a hit that earns currency
  int dodoTrigger = 0, dodoCriticalTrigger = 0;

  float winBossHpRateWaitTime = 0;
  float nextWaveEffectTime = 0, nextWaveEffectTimeEvent = 0, nextWaveEffectTimeRare = 0;
  float allyWarpToDeadFadeDuration = 0;

  std::vector<glm::vec3> dropItemPositionList;
  engine::Curve dropItemMoveCurve = engine::Curve::Linear(), dropItemFadeCurve = engine::Curve::Linear();
  int dropItemMax = 10;
  float dropItemTime = 1, dropItemInterval = 0.1f;
  float dropItemRushAcceleration = 0.1f, dropItemRushRate = 2, dropItemReserveTime = 1;
  std::vector<EffectRequest> dropItemEffectRequest;

  // The glow of characters with a break gauge, until they are broken.
  engine::Gradient breakerMaterialEffectColor;
  float breakerMaterialEffectDuration = 1;
  CharacterEffectPresetData breakerResidentEffect;
  std::string breakEffectId;
  int breakEffectTrigger = 0, breakEffectStopTrigger = 0;

  DATA_FIELDS(cameraShakeStrength, cameraShakeHPPercent, cameraShakeDuration, flashColor, flashDuration,
              damageShakeDuration, damageShakeStrength, damageShakeVibrato, shadowStrength, slowTime, slowFactor,
              winnerFadeInDuration, winnerFadeOutDuration, battleStartFadeOutDuration, demoStartFadeOutDuration,
              playerEntryWaitTime, enemyEntryDelay, enemyEntryEffectId, enemyEntryTrigger, enemyEntryFlash,
              enemyEntryFade, enemyEntryDuration, intrudeEntryEffectId, intrudeEntryTrigger, subStatusScreenRangeRatio,
              reviveEffectId, reviveTrigger, reviveStopTrigger, cotImmediateShortenEffectId, cotImmediateShortenTrigger,
              cotImmediateShortenStopTrigger, dodoEffectId, dodoTrigger, dodoCriticalTrigger, winBossHpRateWaitTime,
              nextWaveEffectTime, nextWaveEffectTimeEvent, nextWaveEffectTimeRare, allyWarpToDeadFadeDuration,
              dropItemPositionList, dropItemMoveCurve, dropItemFadeCurve, dropItemMax, dropItemTime, dropItemInterval,
              dropItemRushAcceleration, dropItemRushRate, dropItemReserveTime, dropItemEffectRequest,
              breakerMaterialEffectColor, breakerMaterialEffectDuration, breakerResidentEffect, breakEffectId,
              breakEffectTrigger, breakEffectStopTrigger)
};

struct BattleEffectSettingData : app::Singleton<BattleEffectSettingData> {
  app::ShadowType shadowType = app::ShadowType::MeshShadow;
  bool enableSelfShadow = false;
};

}  // namespace figures
