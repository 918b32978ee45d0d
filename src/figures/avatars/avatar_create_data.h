// Which parts and colours one avatar is made of. AvatarEquipment works it out from equipment.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/values/color.h"

namespace figures {

// A part that is worn or carried.
struct ArtifactData {
  // A colour texture of 0 means the master data's default.
  explicit ArtifactData(uint32_t id, uint32_t colorTexture = 0);

  uint32_t id;  // the last five digits of the model id; the first two of them tell its EquipmentType
  uint32_t colorTexture;

  bool operator==(const ArtifactData&) const = default;
};

// Every avatar has the same skeleton, whatever the gender of its equipment.
struct AvatarCreateData {
  uint32_t hairId = 0, faceId = 0;  // model ids
  uint32_t skinColorId = 1;         // of AvatarSkinColorPresets
  uint32_t hairColorId = 1;
  std::vector<ArtifactData> artifacts = {};
  bool shouldUseDefaultSkinColor = false;  // instead of the preset
  engine::Color defaultSkinColor = engine::kWhite;
  int hairType = 1;

  // Avatars with the same key share one model.
  std::string CreateCacheKey(uint8_t gender = 0, uint32_t jobId = 0) const;

  bool operator==(const AvatarCreateData&) const = default;
};

}  // namespace figures
