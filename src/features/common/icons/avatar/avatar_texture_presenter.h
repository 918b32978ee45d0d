// Keeps one standing avatar under a container. The old model stays until the new one is ready; the latest request wins.

#pragma once

#include "engine/rx/subject.h"
#include "figures/composers/character_creator.h"

namespace common {

class AvatarTexturePresenter : public engine::TaskOwner {
 public:
  using LoadAnimator = std::function<void(engine::SceneObject& model)>;

  // `loadAnimator` may be empty: then the model idles as it does in the field.
  AvatarTexturePresenter(engine::SceneObject& container, LoadAnimator loadAnimator)
      : avatarContainer(container), loadAnimator(std::move(loadAnimator)) {}

  void Load(figures::CreateCharacterData data) { Run(CreateAvatar(std::move(data), ++latestRequest)); }
  void Clear();
  rx::Observable<rx::Unit> ObserveLoadedAvatar() const { return onLoadedAvatar; }

 private:
  engine::Task<> CreateAvatar(figures::CreateCharacterData data, int request);
  void SetUp(engine::SceneObject& model) const;
  void Replace(engine::SceneObject* model);

  engine::Weak<engine::SceneObject> avatarContainer, avatar;
  LoadAnimator loadAnimator;
  figures::CharacterCreator creator;
  int latestRequest = 0;
  rx::Subject<rx::Unit> onLoadedAvatar;
};

}  // namespace common
