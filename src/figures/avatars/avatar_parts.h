// Loads the meshes and textures of an avatar's parts.

#pragma once

#include "engine/graphics/mesh.h"
#include "engine/graphics/texture.h"
#include "engine/task/task.h"
#include "figures/avatars/avatar_create_data.h"
#include "figures/avatars/equipment_type.h"

namespace figures {

struct MeshInfo {
  std::string name;
  bool isOptional = false;
};

// The assets of a part, which are in the same bundle.
struct AvatarPartNames {
  std::string bundle;
  std::vector<MeshInfo> meshes;
  std::string texture;

  static AvatarPartNames ForArtifact(const ArtifactData& artifact);
  // A type outside 1 to 3 or a colour outside 1 to 9 counts as 1. Model ids have seven digits.
  static AvatarPartNames ForHair(uint32_t modelId, int type, uint32_t color);
  static AvatarPartNames ForFace(uint32_t modelId);
};

struct AvatarPart {
  EquipmentType type = EquipmentType::Unknown;
  std::vector<engine::MeshPtr> meshes = {};
  engine::TexturePtr texture = {};
};

// Loads the artifacts, the hair and the face. A missing mesh or texture is logged and skipped.
engine::Task<std::vector<AvatarPart>> LoadAvatarParts(AvatarCreateData avatar);

}  // namespace figures
