// The logical scenes, by the names that everybody navigates with. Several may be shown by one engine scene.

#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "scene/navigation/scene.h"

namespace scene {

struct SceneRow {
  std::string_view name;
  std::string_view engineScene = {};  // unless it has the same name
  TransitionArg done = {};            // what follows when the player has finished there: mostly the way back

  std::string_view LoadName() const { return engineScene.empty() ? name : engineScene; }
};

struct Data {
  static bool IsValid(std::string_view name);
  // Throws ArgumentError for a name that isn't there.
  static const SceneRow& Get(std::string_view name);
  static const std::vector<SceneRow>& All();

  static std::shared_ptr<Scene> New(const SceneRow& row, SceneArgPtr arg, std::shared_ptr<History> history);
  // For features whose scene has a class of its own.
  template <class T>
  static void SetClass(std::string_view name) {
    SetMaker(name, Make<T>);
  }

  // Whether several fingers count in an engine scene. So far in none.
  static bool CanUscMultiTouch(std::string_view engineScene);

  using Maker = std::shared_ptr<Scene> (*)(const Scene::Visit& visit);
  template <class T>
  static std::shared_ptr<Scene> Make(const Scene::Visit& visit) {
    return std::make_shared<T>(visit);
  }

 private:
  static void SetMaker(std::string_view name, Maker make);
};

}  // namespace scene
