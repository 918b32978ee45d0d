// Colours and expressions of faces: files under data/resources/Avatar, named like the classes.

#pragma once

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"

namespace figures {

struct AvatarSkinColorPresets {
  // Ids count from 1; any other is an ArgumentOutOfRange.
  static engine::Color Get(uint32_t colorId);
};

// Eyes or a mouth that stay open for a random time and then shut briefly. Times are in seconds.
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

// Where each expression lies in the texture of a face.
struct FacialOffsetPresets {
  static const FacialOffsetPresets& Instance();

  // A number without an entry is logged and gives zero.
  glm::vec2 GetEyeOffset(FaceType type, int number) const;
  glm::vec2 GetMouthOffset(FaceType type, int number) const;

  std::vector<glm::vec2> avatarEyeOffset, avatarMouthOffset, npcEyeOffset, npcMouthOffset;

  DATA_FIELDS(avatarEyeOffset, avatarMouthOffset, npcEyeOffset, npcMouthOffset)
};

}  // namespace figures
