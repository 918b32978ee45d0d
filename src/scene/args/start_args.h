// Arguments of the scenes from the title to the end of the tutorials for new players.

#pragma once

#include "scene/first_play/account_intro.h"
#include "scene/navigation/transition.h"

namespace scene {

struct TitleArg : SceneArg {
  bool brokenApk = false;  // the package has damaged files, so the game can't start
};

struct LoadingArg : SceneArg {
  enum class LoadingType { Default, DownloadOnly };
  explicit LoadingArg(LoadingType type = LoadingType::Default) : type(type) {}
  LoadingType type;
};

// For "intro_loading" and "tutorial_loading": the stage to load.
struct StageArg : SceneArg {
  explicit StageArg(uint32_t stageId) : stageId(stageId) {}
  uint32_t stageId;
};

struct IntroSequenceArg : SceneArg {
  AccountIntro::Progress progress = AccountIntro::Progress::None;
};

// The position in the tutorials for new players. The sequence advances it.
struct TutorialSequenceArg : SceneArg {
  explicit TutorialSequenceArg(uint32_t step = 0) : step(step) {}
  uint32_t step;
  size_t index = 0;  // within the step
  int attempts = 0;  // number of restarts after a tutorial has failed
};

}  // namespace scene
