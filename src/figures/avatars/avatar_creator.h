// Makes one model of an avatar's parts: one mesh on the shared skeleton, one material, one texture.

#pragma once

#include "engine/scene/scene_object.h"
#include "figures/avatars/avatar_parts.h"

namespace figures {

struct AvatarCreator {
  // A prefab, without any cache: most callers want a composer instead.
  static engine::Task<std::shared_ptr<const engine::SceneObject>> GetAsync(AvatarCreateData avatar);

  static std::shared_ptr<const engine::SceneObject> Build(const std::vector<AvatarPart>& parts,
                                                          const engine::TexturePtr& texture);

  // The bare skeleton. It has everything that a character model needs, except something to see.
  static std::shared_ptr<engine::SceneObject> MakeSkeleton();
};

}  // namespace figures
