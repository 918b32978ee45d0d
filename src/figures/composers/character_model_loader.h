// A character's model, loaded once and copied for each use.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/task/task.h"
#include "figures/avatars/avatar_create_data.h"

namespace figures {

class CharacterModelLoader {
 public:
  // Both start loading at once. A monster or NPC whose model is missing is logged and becomes a bare skeleton.
  explicit CharacterModelLoader(const AvatarCreateData& avatar);
  explicit CharacterModelLoader(uint32_t modelId);
  ~CharacterModelLoader() { loading.Dispose(); }
  CharacterModelLoader(const CharacterModelLoader&) = delete;
  CharacterModelLoader& operator=(const CharacterModelLoader&) = delete;

  bool IsLoaded() const { return loading.IsDone(); }
  engine::Task<> WaitLoad() const;

  // Once it is loaded: a copy with a CharacterComponentReference and a MeshRendererController, which outlives the
  // loader. An avatar starts inactive.
  engine::SceneObject& Create(engine::SceneObject* parent = nullptr) const;

 private:
  engine::Task<std::shared_ptr<const engine::SceneObject>> loading;
};

}  // namespace figures
