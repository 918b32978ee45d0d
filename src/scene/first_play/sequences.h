// The two sequences of the first play, before the home field: the introduction and then the tutorials. Each of their
// scenes returns here when it ends, and the sequence opens the next one.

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

// "tutorial_sequence", with a TutorialSequenceArg that begins at the step that the server knows.
class TutorialSequence : public Scene {
 public:
  using Scene::Scene;
  std::optional<TransitionArg> Branch() override;
};

}  // namespace scene
