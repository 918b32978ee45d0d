// Tutorials that consist of a story or a movie.

#pragma once

#include "scene/navigation/scene.h"

namespace scene {

// "tutorial_adventure", with an AdventureArg. Its stage is cleared before the next scene opens.
class TutorialAdventure : public Scene {
 public:
  using Scene::Scene;
  rx::Observable<TransitionArg> ObserveTransition() override;
};

// "tutorial_movie_hometown", which the back key can't leave.
class MovieHometown : public Scene {
 public:
  using Scene::Scene;
  engine::Task<> PrepareAsync(RootBehaviour& root) override;
  rx::Observable<TransitionArg> ObserveTransition() override;
};

}  // namespace scene
