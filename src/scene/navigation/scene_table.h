// The table of logical scenes, by the names that transitions use. Several may share an engine scene.

#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "scene/navigation/scene.h"

namespace scene {

struct SceneRow {
  std::string_view name;
  std::string_view engineScene = {};  // empty if it has the same name
  TransitionArg done = {};            // the next transition when the player has finished; usually to the previous scene

  std::string_view LoadName() const { return engineScene.empty() ? name : engineScene; }
};

struct Data {
  static bool IsValid(std::string_view name);
  // Throws ArgumentError for an unknown name.
  static const SceneRow& Get(std::string_view name);
  static const std::vector<SceneRow>& All();

  static std::shared_ptr<Scene> New(const SceneRow& row, SceneArgPtr arg, std::shared_ptr<History> history);
  // Registers a feature's own scene class.
  template <class T>
  static void SetClass(std::string_view name) {
    SetMaker(name, Make<T>);
  }

  // Tells whether an engine scene supports several fingers. Currently none does.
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
