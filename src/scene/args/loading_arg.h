/*
 * Tells a loading scene which kind of loading is wanted, Default unless given.
 */
#pragma once

#include "scene/navigation/transition.h"

namespace scene {

struct LoadingArg : SceneArg {
  enum class LoadingType { Default, DownloadOnly };
  explicit LoadingArg(LoadingType type = LoadingType::Default) : type(type) {}
  LoadingType type;
};

}  // namespace scene
