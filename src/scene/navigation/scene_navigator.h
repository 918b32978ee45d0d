// What a screen gives its presenters and its header, so that they can leave it without knowing its scene:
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
  // Leaving ends the scene: mostly that is the way back. Once the scene has ended, the navigator does nothing more.
  explicit SceneNavigator(Scene& scene);
  // For screens within a screen.
  explicit SceneNavigator(std::function<void()> exit);

  // Does something else in place of a jump: true if it did. The first one that does ends the jump.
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
