// What stories and movies open on.

#pragma once

#include "scene/navigation/transition.h"

namespace scene {

class Scenario;

// "adventure" and "tutorial_adventure"
struct AdventureArg : SceneArg {
  std::shared_ptr<const Scenario> scenario;
  bool isAuto = false;
  uint32_t stageMasterId = 0;  // in a tutorial: the stage that is cleared with it
};

struct MovieArgs : SceneArg {
  enum class AssetLocation { BuiltIn, AssetBundle };

  std::string moviePath;  // built-in: its file; in a bundle: its number
  AssetLocation movieLocation = AssetLocation::BuiltIn;
  std::string nextScenePath;  // empty: the way back
  SceneArgPtr nextSceneArgs;
  std::string bgmCueName;  // empty: silence
  AssetLocation bgmLocation = AssetLocation::BuiltIn;
};

}  // namespace scene
