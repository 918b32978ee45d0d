// Composes an avatar's parts into a single model: one mesh on the shared skeleton, one material, one texture.

#pragma once

#include "engine/scene/scene_object.h"
#include "figures/avatars/avatar_parts.h"

namespace figures {

struct AvatarCreator {
  // Returns a prefab without using a cache. Most code should use a composer instead.
  static engine::Task<std::shared_ptr<const engine::SceneObject>> GetAsync(AvatarCreateData avatar);

  static std::shared_ptr<const engine::SceneObject> Build(const std::vector<AvatarPart>& parts,
                                                          const engine::TexturePtr& texture);

  // The skeleton with everything that a character model needs except for visible parts.
  static std::shared_ptr<engine::SceneObject> MakeSkeleton();
};

}  // namespace figures
