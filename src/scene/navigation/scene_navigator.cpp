/*
 * Leaves a screen through a callback or a jump. A navigator made from a scene falls silent with
 * it; one made from a callback has no scene and is never over.
 */
#include "scene/navigation/scene_navigator.h"

#include <algorithm>

namespace scene {

SceneNavigator::SceneNavigator(Scene& scene) : scene(scene), exit([&scene] { scene.Done(); }) {}
SceneNavigator::SceneNavigator(std::function<void()> exit) : exit(std::move(exit)) {}

void SceneNavigator::ExitCurrentState() const {
  if (!IsOver()) exit();
}

void SceneNavigator::JumpScene(const std::string& name, const SceneArgPtr& arg) const {
  if (IsOver() || std::ranges::any_of(hooks, [&](const Hook& hook) { return hook(name, arg); })) return;
  Transition::Jump(name, arg);
}

}  // namespace scene
