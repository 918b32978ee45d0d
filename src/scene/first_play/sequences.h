// The two sequences for new players before the home field: the introduction, then the tutorials. Each of their scenes
// returns here when it ends, and the sequence opens the next one.

#pragma once

#include "scene/navigation/scene.h"

namespace scene {

bool IsSequence(std::string_view sceneName);

// "intro_sequence", with an IntroSequenceArg.
class IntroSequence : public Scene {
 public:
  using Scene::Scene;
  std::optional<TransitionArg> Branch() override;
};

// "tutorial_sequence", with a TutorialSequenceArg that starts at the step the server knows.
class TutorialSequence : public Scene {
 public:
  using Scene::Scene;
  std::optional<TransitionArg> Branch() override;
};

}  // namespace scene
