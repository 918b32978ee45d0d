#pragma once

#include "scene/navigation/transition.h"

namespace scene {

struct TitleArg : SceneArg {
  bool brokenApk = false;  // files of the package are damaged: nobody can play
};

}  // namespace scene
