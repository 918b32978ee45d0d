// How and where an effect is played: the values of a timeline's effect clips, and of the steps of support skills.

#pragma once

#include <glm/vec3.hpp>

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"
#include "realtime/messages/enumerations.h"

namespace figures {

using realtime::messages::OperationType;

// What an effect doesn't inherit from its parent.
enum class VfxTransformType {
  Complete,
  IgnoreRotate,
  IgnoreRotateXZ,
  IgnoreScale,
  IgnoreRotateAndScale,
  IgnoreRotateXZAndScale,
};

enum class FollowType {
  Global,        // placed once
  Local,         // a child of the location
  Follow,        // follows the location's position only
  FollowCamera,  // follows the main camera
};

enum class StageLocationType { StageCenter, AllyCenter, EnemyCenter, AllyRight, EnemyRight };

// The order in which an effect reaches several targets.
enum class EffectDelayMode { None, Random, Right, Left, Center };

enum class OptionTrigger { None, ParentSkillSuccess };

struct EffectSettings {
  std::string effectId;
  int trigger = 0;
  int stopTrigger = -1;         // plays its ending; -1 stops it outright
  bool isCustomPrefab = false;  // whether the next two apply
  VfxTransformType transformType = VfxTransformType::Complete;
  bool ignoreTransform = false;
  bool isGround = true;                // an effect at a character's root lies on the ground
  bool isClipEndRequest = false;       // stops with its clip
  bool isContinueStateChange = false;  // survives a change of state
  bool isTimeScale = true;             // runs at the character's speed
  bool isCutInOnly = false, isBattleCameraOnly = false;
  glm::vec3 scaleFactor{1};

  DATA_FIELDS(effectId, trigger, stopTrigger, isCustomPrefab, transformType, ignoreTransform, isGround,
              isClipEndRequest, isContinueStateChange, isTimeScale, isCutInOnly, isBattleCameraOnly, scaleFactor)
};

// An effect at an attach point of a character.
struct LocatedEffectSettings : EffectSettings {
  LocationType locationType = LocationType::EffectRoot;
  FollowType followType = FollowType::Local;
  bool isLocal = false;                   // Global: turned like the location
  bool isGlobalUseLocationScale = false;  // Global: as large as the location
  glm::vec3 offset{0}, eulerAngles{0};

  DATA_FIELDS_AFTER(EffectSettings, locationType, followType, isLocal, isGlobalUseLocationScale, offset, eulerAngles)
};

// Which targets of a skill get an effect.
struct TargetFilter {
  int targetCount = 0;  // the number of the skill's hit unit, from 1; 0: all
  OperationType targetOperationType = OperationType::None;
  int ignoreSkillTargetType = 0;  // of IgnoreSkillTargetPresets

  DATA_FIELDS(targetCount, targetOperationType, ignoreSkillTargetType)
};

struct PlayEffectStageData : EffectSettings {
  StageLocationType stageEffectLocation = StageLocationType::StageCenter;
  glm::vec3 offset{0}, eulerAngles{0};

  DATA_FIELDS_AFTER(EffectSettings, stageEffectLocation, offset, eulerAngles)
};

struct PlayEffectTargetData : LocatedEffectSettings, TargetFilter {
  EffectDelayMode delayMode = EffectDelayMode::None;
  float delayTime = 0;  // seconds from one target to the next

  void ReadFields(FieldReader& reader) {
    LocatedEffectSettings::ReadFields(reader);
    TargetFilter::ReadFields(reader);
    reader.Read("delayMode, delayTime", delayMode, delayTime);
  }
};

// Effects are authored for an ally whose skill aims at enemies; aimed at allies, the two sides change places.
constexpr StageLocationType GetStageEffectLocationType(StageLocationType authored, bool isTargetAlly) {
  using enum StageLocationType;
  constexpr StageLocationType kMirrored[] = {StageCenter, EnemyCenter, AllyCenter, EnemyRight, AllyRight};
  return isTargetAlly ? kMirrored[static_cast<int>(authored)] : authored;
}

}  // namespace figures
