// Arguments of the scenes for stories and movies.

#pragma once

#include "scene/navigation/transition.h"

namespace scene {

class Scenario;

// For "adventure" and "tutorial_adventure".
struct AdventureArg : SceneArg {
  std::shared_ptr<const Scenario> scenario;
  bool isAuto = false;
  uint32_t stageMasterId = 0;  // the stage that a tutorial's story clears
};

struct MovieArgs : SceneArg {
  enum class AssetLocation { BuiltIn, AssetBundle };

  std::string moviePath;  // a file for built-in movies, a number for those in a bundle
  AssetLocation movieLocation = AssetLocation::BuiltIn;
  std::string nextScenePath;  // empty returns to the previous scene
  SceneArgPtr nextSceneArgs;
  std::string bgmCueName;  // empty for silence
  AssetLocation bgmLocation = AssetLocation::BuiltIn;
};

}  // namespace scene
