#pragma once

#include "scene/navigation/transition.h"

namespace scene {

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
