#include "figures/avatars/avatar_create_data.h"

#include "assets/cache/cache_keys.h"
#include "engine/text/format.h"
#include "master/master_util.h"

namespace figures {

ArtifactData::ArtifactData(uint32_t id, uint32_t color)
    : id(id),
      colorTexture(
          color != 0
              ? color
              : master::MasterUtil::TryGetConstantValue<uint32_t>("equipment_color_default_texture1").value_or(1)) {}

std::string AvatarCreateData::CreateCacheKey(uint8_t gender, uint32_t jobId) const {
  assets::AvatarParts parts{jobId, gender, hairId, static_cast<uint16_t>(hairColorId), faceId, skinColorId};
  for (const ArtifactData& artifact : artifacts) parts.artifacts.emplace_back(artifact.id, artifact.colorTexture);
  const std::string key = assets::AvatarCacheKey(std::move(parts));
  // The skin colour is part of the texture, so avatars with different colours can't share a model.
  return shouldUseDefaultSkinColor ? engine::Format("{0}#{1}", key, defaultSkinColor.ToBytes().ToNumber()) : key;
}

}  // namespace figures
