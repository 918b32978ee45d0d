// A button that its owner points at a scene. Locked, it is faded and a tap says why. Hidden until it is set active.

#pragma once

#include "engine/scene/component.h"
#include "features/common/unlocks/rules/lock.h"
#include "scene/navigation/transition.h"

namespace engine {
class Button;
class CanvasGroup;
}  // namespace engine

namespace home {

class FieldSceneJumpButton : public engine::Component {
 public:
  FieldSceneJumpButton();
  ~FieldSceneJumpButton() override;

  void SetSceneName(std::string name) { sceneName = std::move(name); }
  void SetSceneArg(scene::SceneArgPtr arg) { sceneArg = std::move(arg); }
  void SetLock(common::LockPtr value);  // null: always open
  void SetActiveButton(bool isShown);

 protected:
  void Created() override;

 private:
  bool IsUnlocked() const { return !lock || lock->IsUnlocked(); }
  void Jump() const;

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup"};
  std::string sceneName;
  scene::SceneArgPtr sceneArg;
  common::LockPtr lock;
};

}  // namespace home
