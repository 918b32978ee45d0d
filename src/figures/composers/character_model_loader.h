// Loads a character's model once and copies it for each use.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/task/task.h"
#include "figures/avatars/avatar_create_data.h"

namespace figures {

class CharacterModelLoader {
 public:
  // Both constructors start loading. If the model of a monster or NPC is missing, that is logged and it becomes an
  // invisible skeleton.
  explicit CharacterModelLoader(const AvatarCreateData& avatar);
  explicit CharacterModelLoader(uint32_t modelId);
  ~CharacterModelLoader() { loading.Dispose(); }
  CharacterModelLoader(const CharacterModelLoader&) = delete;
  CharacterModelLoader& operator=(const CharacterModelLoader&) = delete;

  bool IsLoaded() const { return loading.IsDone(); }
  engine::Task<> WaitLoad() const;

  // Creates a copy after loading, with a CharacterComponentReference and a MeshRendererController. It may outlive the
  // loader. Avatars are inactive at first.
  engine::SceneObject& Create(engine::SceneObject* parent = nullptr) const;

 private:
  engine::Task<std::shared_ptr<const engine::SceneObject>> loading;
};

}  // namespace figures
