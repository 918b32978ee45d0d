// Lets presenters and headers leave a screen without knowing its scene:
//
//   SceneNavigator navigator(scene);
//   navigator.JumpScene("shop");

#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "scene/navigation/scene.h"

namespace scene {

class SceneNavigator {
 public:
  // Exit() ends the scene, which usually returns to the previous one. After the scene's end, the navigator does
  // nothing.
  explicit SceneNavigator(Scene& scene);
  // For screens within another screen.
  explicit SceneNavigator(std::function<void()> exit);

  // A hook may replace a jump by another action and then returns true. The first one that does so ends the jump.
  using Hook = std::function<bool(const std::string& name, const SceneArgPtr& arg)>;
  void AddHook(Hook hook) { hooks.push_back(std::move(hook)); }

  void ExitCurrentState() const;
  void JumpScene(const std::string& name, const SceneArgPtr& arg = {}) const;

 private:
  bool IsOver() const { return scene && !*scene; }

  std::optional<engine::Weak<Scene>> scene;
  std::function<void()> exit;
  std::vector<Hook> hooks;
};

}  // namespace scene
