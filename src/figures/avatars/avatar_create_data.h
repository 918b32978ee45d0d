// The parts and colours of an avatar. AvatarEquipment determines them from equipment.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/values/color.h"

namespace figures {

// A piece of clothing, or something the avatar carries.
struct ArtifactData {
  // A colour texture of 0 uses the default in the master data.
  explicit ArtifactData(uint32_t id, uint32_t colorTexture = 0);

  uint32_t id;  // last five digits of the model id; their first two are the EquipmentType
  uint32_t colorTexture;

  bool operator==(const ArtifactData&) const = default;
};

// All avatars have the same skeleton, whatever the gender of their equipment.
struct AvatarCreateData {
  uint32_t hairId = 0, faceId = 0;  // model ids
  uint32_t skinColorId = 1;         // of AvatarSkinColorPresets
  uint32_t hairColorId = 1;
  std::vector<ArtifactData> artifacts = {};
  bool shouldUseDefaultSkinColor = false;  // replaces the preset
  engine::Color defaultSkinColor = engine::kWhite;
  int hairType = 1;

  // Avatars with the same key share a model.
  std::string CreateCacheKey(uint8_t gender = 0, uint32_t jobId = 0) const;

  bool operator==(const AvatarCreateData&) const = default;
};

}  // namespace figures
