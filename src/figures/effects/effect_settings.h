// How and where an effect is played: the settings of effect clips in timelines and of support skills.

#pragma once

#include <glm/vec3.hpp>

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"
#include "realtime/messages/enumerations.h"

namespace figures {

using realtime::messages::OperationType;

// Which parts of its parent's transform an effect ignores.
enum class VfxTransformType {
  Complete,
  IgnoreRotate,
  IgnoreRotateXZ,
  IgnoreScale,
  IgnoreRotateAndScale,
  IgnoreRotateXZAndScale,
};

enum class FollowType {
  Global,        // placed once, then independent
  Local,         // a child of the location
  Follow,        // follows the location's position only
  FollowCamera,  // follows the main camera
};

enum class StageLocationType { StageCenter, AllyCenter, EnemyCenter, AllyRight, EnemyRight };

// The order in which an effect plays on several targets.
enum class EffectDelayMode { None, Random, Right, Left, Center };

enum class OptionTrigger { None, ParentSkillSuccess };

struct EffectSettings {
  std::string effectId;
  int trigger = 0;
  int stopTrigger = -1;         // plays this trigger as the ending; -1 stops at once
  bool isCustomPrefab = false;  // enables the next two settings
  VfxTransformType transformType = VfxTransformType::Complete;
  bool ignoreTransform = false;
  bool isGround = true;                // an effect at a character's root is placed on the ground
  bool isClipEndRequest = false;       // ends with its clip
  bool isContinueStateChange = false;  // continues when the state changes
  bool isTimeScale = true;             // uses the character's time scale
  bool isCutInOnly = false, isBattleCameraOnly = false;
  glm::vec3 scaleFactor{1};

  DATA_FIELDS(effectId, trigger, stopTrigger, isCustomPrefab, transformType, ignoreTransform, isGround,
              isClipEndRequest, isContinueStateChange, isTimeScale, isCutInOnly, isBattleCameraOnly, scaleFactor)
};

// An effect at one of a character's attach points.
struct LocatedEffectSettings : EffectSettings {
  LocationType locationType = LocationType::EffectRoot;
  FollowType followType = FollowType::Local;
  bool isLocal = false;                   // for Global: uses the location's rotation
  bool isGlobalUseLocationScale = false;  // for Global: uses the location's scale
  glm::vec3 offset{0}, eulerAngles{0};

  DATA_FIELDS_AFTER(EffectSettings, locationType, followType, isLocal, isGlobalUseLocationScale, offset, eulerAngles)
};

// Selects the targets of a skill on which an effect plays.
struct TargetFilter {
  int targetCount = 0;  // number of the skill's hit unit from 1; 0 for all
  OperationType targetOperationType = OperationType::None;
  int ignoreSkillTargetType = 0;  // index of IgnoreSkillTargetPresets

  DATA_FIELDS(targetCount, targetOperationType, ignoreSkillTargetType)
};

struct PlayEffectStageData : EffectSettings {
  StageLocationType stageEffectLocation = StageLocationType::StageCenter;
  glm::vec3 offset{0}, eulerAngles{0};

  DATA_FIELDS_AFTER(EffectSettings, stageEffectLocation, offset, eulerAngles)
};

struct PlayEffectTargetData : LocatedEffectSettings, TargetFilter {
  EffectDelayMode delayMode = EffectDelayMode::None;
  float delayTime = 0;  // seconds between two targets

  void ReadFields(FieldReader& reader) {
    LocatedEffectSettings::ReadFields(reader);
    TargetFilter::ReadFields(reader);
    reader.Read("delayMode, delayTime", delayMode, delayTime);
  }
};

// Effects are authored for an ally's skill against enemies. For skills on allies, the two sides are swapped.
constexpr StageLocationType GetStageEffectLocationType(StageLocationType authored, bool isTargetAlly) {
  using enum StageLocationType;
  constexpr StageLocationType kMirrored[] = {StageCenter, EnemyCenter, AllyCenter, EnemyRight, AllyRight};
  return isTargetAlly ? kMirrored[static_cast<int>(authored)] : authored;
}

}  // namespace figures
