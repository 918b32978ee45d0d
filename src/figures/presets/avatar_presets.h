// Presets for colours and facial expressions. Each class has a file of the same name in data/resources/Avatar.

#pragma once

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"

namespace figures {

struct AvatarSkinColorPresets {
  // Ids start at 1; an invalid one throws ArgumentOutOfRange.
  static engine::Color Get(uint32_t colorId);
};

// Eyes or a mouth stay open for a random time, then close briefly. Times are in seconds.
struct AvatarFacialAnimationPattern {
  std::string name;
  int normalAnimationPattern = 0;
  float randomWaitTimeLow = 2, randomWaitTimeHigh = 6;
  int closedAnimationPattern = 0;
  float closedAnimationPlayTime = 0.016f;

  DATA_FIELDS(name, normalAnimationPattern, randomWaitTimeLow, randomWaitTimeHigh, closedAnimationPattern,
              closedAnimationPlayTime)
};

struct AvatarFacialAnimationPatterns {
  static const AvatarFacialAnimationPatterns& Instance();

  std::vector<AvatarFacialAnimationPattern> eyePatterns, mouthPatterns;

  DATA_FIELDS(eyePatterns, mouthPatterns)
};

// The texture offset of each expression.
struct FacialOffsetPresets {
  static const FacialOffsetPresets& Instance();

  // A number without an entry is logged and returns zero.
  glm::vec2 GetEyeOffset(FaceType type, int number) const;
  glm::vec2 GetMouthOffset(FaceType type, int number) const;

  std::vector<glm::vec2> avatarEyeOffset, avatarMouthOffset, npcEyeOffset, npcMouthOffset;

  DATA_FIELDS(avatarEyeOffset, avatarMouthOffset, npcEyeOffset, npcMouthOffset)
};

}  // namespace figures
