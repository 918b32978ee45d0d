// A button that opens a scene. If it is locked, it is faded, and a tap shows the reason. It is hidden by default.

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
  void SetLock(common::LockPtr value);  // null if it is never locked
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
